#pragma once

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <iostream>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "../Project.h"
#include "engine/Driver.h"
#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/Picture.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/TextLayout.h"
#include "foundation/Files.h"
#include "model/GameData.h"
#include "tables/Localization.h"
#include "tables/TableFolder.h"

namespace sorvane {

// The game's tables and those of another language change places, for as long as this lives. Rows stay where they are.
class TranslatedTables {
public:
    explicit TranslatedTables(const std::string& language) {
        static std::map<std::string, GameData> all;
        if (!GameData::Instance() || language == "ZH") return;
        const auto [tables, isNew] = all.try_emplace(language);
        if (isNew) tables->second = LoadGameData(InProject("content/tables"), *Parse<LanguageE>(language));
        tables_ = &tables->second;
        std::swap(*GameData::Instance(), *tables_);
    }
    ~TranslatedTables() {
        if (tables_) std::swap(*GameData::Instance(), *tables_);
    }
    TranslatedTables(const TranslatedTables&) = delete;

private:
    GameData* tables_ = nullptr;
};

// The languages to take pictures in; without a folder for them, one is enough.
inline std::vector<std::string> LanguagesOfPictures() {
    if (std::getenv("SORVANE_PICTURES")) return {"ZH", "CN", "EN"};
    return {"ZH"};
}

// Texts in sight that a player would squint at: they stick out of their place, or became smaller than 24 units to fit in.
inline std::set<std::string> CrowdedTexts(const SceneObject& object) {
    std::set<std::string> crowded;
    if (!object.Shown()) return crowded;
    if (const Label* label = object.Get<Label>(); label && !label->Text().empty() && label->Color().a > 0) {
        const TextLayout& lines = label->Lines();
        float smallest = label->FontSize();
        for (const TextLayout::Letter& letter : lines.Letters) smallest = std::min(smallest, letter.Size);
        const Vector2 room = object.Size();
        if (smallest < 24) crowded.insert("small (" + std::to_string(static_cast<int>(smallest)) + ") " + label->Text());
        if (lines.Size.x > room.x + 2 || lines.Size.y > room.y * 1.15f + 4) crowded.insert("cut " + label->Text());
    }
    for (const SceneObject* child : object.Children()) crowded.merge(CrowdedTexts(*child));
    return crowded;
}

// The page in the language that is set, on a common, a tall and a broad screen side by side. Names texts that have no room.
inline void TakeShapes(const std::string& name) {
    const char* folder = std::getenv("SORVANE_PICTURES");
    if (!folder) return;
    Engine& engine = TheEngine();
    const Vector2 pixels = engine.Screen.Pixels();
    Driver driver;
    Picture all{0, 1200, {}};
    std::vector<Picture> pictures;
    std::set<std::string> crowded;
    for (const Vector2 size : {Vector2{540, 960}, {540, 1200}, {720, 960}}) {
        engine.Screen.SetPixels(size);
        driver.Frames(40);
        pictures.push_back(driver.TakePicture());
        all.Width += pictures.back().Width + 10;
        crowded.merge(CrowdedTexts(engine.Page()));
    }
    all.Pixels.assign(static_cast<size_t>(all.Width * all.Height) * 4, 255);
    int left = 0;
    for (const Picture& picture : pictures) {
        for (int y = 0; y < picture.Height; ++y)
            std::copy_n(picture.Pixels.begin() + static_cast<ptrdiff_t>(y) * picture.Width * 4, picture.Width * 4,
                        all.Pixels.begin() + (static_cast<ptrdiff_t>(y) * all.Width + left) * 4);
        left += picture.Width + 10;
    }
    WriteFile(std::string(folder) + "/" + name + ".png", EncodePng(all));
    for (const std::string& text : crowded) std::cout << name << ": " << text << std::endl;
    engine.Screen.SetPixels(pixels);
    driver.Frames();
}

// How the page looks now, for people to look at: with SORVANE_PICTURES=FOLDER it writes NAME-ZH.png, NAME-CN.png and
// NAME-EN.png there. Without it, it does nothing. What code writes on the page is written anew by `show` in each language,
// with the game's tables in that language.
inline void TakePictures(const std::string& name, const std::function<void()>& show = {}) {
    if (!std::getenv("SORVANE_PICTURES")) return;
    Localization& texts = *Localization::Current();
    const std::string language = texts.Language();
    for (const std::string& shown : LanguagesOfPictures()) {
        texts.SetLanguage(shown);
        const TranslatedTables tables(shown);
        if (show) show();
        TakeShapes(name + "-" + shown);
    }
    texts.SetLanguage(language);
    if (show) show();
    Driver().Frames();
}

}  // namespace sorvane
