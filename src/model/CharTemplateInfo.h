#pragma once

#include <string>

namespace sorvane {

struct CharTemplate;
struct CombatCharData;

// How a character is pictured and described, whether it comes from a template or from an opponent's row.
struct CharTemplateInfo {
    explicit CharTemplateInfo(const CharTemplate& row);
    explicit CharTemplateInfo(const CombatCharData& row);

    bool IsNPC;
    int TemplateSprite;
    std::string TemplateDescription;
    float TemplateSpriteX;
    float TemplateSpriteY;
    float TemplateSpriteSize;
};

}  // namespace sorvane
