/*
 * Brings two kinds of table row into one set of display values, so that code which draws a
 * character needn't know its source.
 */
#include "model/CharTemplateInfo.h"

#include "model/CharTemplate.h"
#include "model/CombatCharData.h"

namespace sorvane {

CharTemplateInfo::CharTemplateInfo(const CharTemplate& row)
    : IsNPC(false),
      TemplateSprite(row.CharSpriteID),
      TemplateDescription(row.Description),
      TemplateSpriteX(row.PortraitOffSetX),
      TemplateSpriteY(row.PortraitOffSetY),
      TemplateSpriteSize(row.PortraitSize) {}

// Such a row may also describe a player's character, so its flag decides.
CharTemplateInfo::CharTemplateInfo(const CombatCharData& row)
    : IsNPC(!row.IsPlayerChar),
      TemplateSprite(row.SpriteID),
      TemplateDescription(row.Description),
      TemplateSpriteX(row.SpriteOffsetX),
      TemplateSpriteY(row.SpriteOffsetY),
      TemplateSpriteSize(row.SpriteSize) {}

}  // namespace sorvane
