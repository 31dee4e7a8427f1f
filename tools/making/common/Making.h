#pragma once

#include <filesystem>
#include <functional>
#include <string_view>

// What the programs that make pictures and sounds share.
namespace making {

// Draws an SVG text as a picture, in its own size; the file's ending says whether as PNG or JPEG. Folders are made. An SVG that can't be read throws,
// naming the file.
void DrawSvg(std::string_view svg, const std::filesystem::path& picture);

// Runs work(0) to work(count - 1) on all cores.
void InParallel(int count, const std::function<void(int)>& work);

}  // namespace making
