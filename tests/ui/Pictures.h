#pragma once

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <string>

#include "engine/Driver.h"
#include "engine/Engine.h"
#include "engine/Picture.h"
#include "engine/Screen.h"
#include "foundation/Files.h"
#include "tables/Localization.h"

namespace sorvane {

// How the page looks now, for people to look at: with SORVANE_PICTURES=FOLDER it writes NAME-ZH.png, NAME-CN.png and
// NAME-EN.png there, each with a common, a tall and a broad screen side by side. Without it, it does nothing.
// What code writes on the page is written anew by `show` in each language.
inline void TakePictures(const std::string& name, const std::function<void()>& show = {}) {
    const char* folder = std::getenv("SORVANE_PICTURES");
    if (!folder) return;
    Engine& engine = TheEngine();
    Localization& texts = *Localization::Current();
    const std::string language = texts.Language();
    const Vector2 pixels = engine.Screen.Pixels();
    Driver driver;
    for (const char* shown : {"ZH", "CN", "EN"}) {
        texts.SetLanguage(shown);
        if (show) show();
        Picture all{0, 1200, {}};
        std::vector<Picture> pictures;
        for (const Vector2 size : {Vector2{540, 960}, {540, 1200}, {720, 960}}) {
            engine.Screen.SetPixels(size);
            driver.Frames(40);
            pictures.push_back(driver.TakePicture());
            all.Width += pictures.back().Width + 10;
        }
        all.Pixels.assign(static_cast<size_t>(all.Width * all.Height) * 4, 255);
        int left = 0;
        for (const Picture& picture : pictures) {
            for (int y = 0; y < picture.Height; ++y)
                std::copy_n(picture.Pixels.begin() + static_cast<ptrdiff_t>(y) * picture.Width * 4, picture.Width * 4,
                            all.Pixels.begin() + (static_cast<ptrdiff_t>(y) * all.Width + left) * 4);
            left += picture.Width + 10;
        }
        WriteFile(std::string(folder) + "/" + name + "-" + shown + ".png", EncodePng(all));
    }
    engine.Screen.SetPixels(pixels);
    texts.SetLanguage(language);
    driver.Frames();
}

}  // namespace sorvane
