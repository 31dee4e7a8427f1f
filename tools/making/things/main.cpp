/*
 * Collects the drawings of every group in one list, then renders them in parallel into the content
 * folder. An exception that reaches main is printed and gives exit code 1.
 */
#include <exception>
#include <iostream>

#include "../common/Making.h"
#include "Icons.h"

// Draws all icons: make_things CONTENT_FOLDER
int main(int count, char** arguments) try {
    const std::filesystem::path content = count > 1 ? arguments[1] : "content";
    making::Drawings drawings;
    making::DrawItems(drawings);
    making::DrawSkills(drawings, content);
    making::DrawTalents(drawings, content);
    making::DrawStatuses(drawings);
    making::DrawActions(drawings);
    making::DrawPossessions(drawings);
    making::DrawMarks(drawings);
    making::DrawGuild(drawings);
    making::DrawStore(drawings);
    // The workers share the list by reference, so it must be full before this starts.
    making::InParallel(static_cast<int>(drawings.size()), [&](int i) { making::DrawSvg(drawings[i].Svg, content / drawings[i].Path); });
    return 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
