#pragma once

#include "../engine/Samples.h"
#include "../engine/World.h"
#include "assets/AssetLoader_SV2.h"
#include "assets/SpriteMaster.h"
#include "engine/Picture.h"

namespace sorvane {

// An engine with a few pictures and sounds of its own, and who hands them out.
struct Shelf : SampleFolder, World {
    SceneObject& Assets = SceneObject::Create("Assets");

    explicit Shelf(const std::vector<std::string>& files) : World({.Content = Prepared(files)}) {
        Assets.Add<AssetLoader_SV2>();
        Assets.Add<SpriteMaster>();
    }

    // Whether a line with this text was logged since the last time, whatever else was.
    bool TakeLog(const std::string& text) {
        const bool found = std::any_of(Logged.begin(), Logged.end(), [&](const std::string& line) { return line.find(text) != line.npos; });
        Logged.clear();
        return found;
    }

private:
    std::string Prepared(const std::vector<std::string>& files) const {
        for (const std::string& file : files) Write(file, file.ends_with(".wav") ? WavOf(0.5f, 0.5f) : EncodePng({1, 1, {9, 9, 9, 255}}));
        return Root;
    }
};

}  // namespace sorvane
