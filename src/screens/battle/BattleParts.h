#pragma once

// The slots of the battle's layout, Battle/Battle.xml, that more than one source uses.
namespace sorvane::battle_parts {

// Elements of the page, sub-list 0.
enum Page { Opponent, Board, Hud, PlayerFigure, Effects, StartBanner, StrikeBanner, KOBanner, AvatarBanner, Speech, Helpers };
// Objects of the page.
enum PageObject { CommandBlock };
// Elements of the heads-up display, sub-list 0.
enum HudPart { OpponentPanel, PlayerPanel, GroundTab, GroundInfo, InventoryAlert };

// Both panels: labels, bars, and places for icons and teammates.
enum PanelLabel { Name = 0, Title = 1, HealthNumber = 4, ManaNumber = 5, Next = 6 };
enum PanelRect { StatusRow, TeamRow };
// Elements of the panels, sub-list 1.
enum PlayerPart { Portrait, Commands, PlayerOverflow, PlayerTruncated };
enum OpponentPart { OpponentOverflow, Stars, OpponentTruncated };

}  // namespace sorvane::battle_parts
