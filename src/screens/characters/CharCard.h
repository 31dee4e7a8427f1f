#pragma once

namespace sorvane {

class UIElement;
struct CharTemplate;

// Characters/CharCard: who a recruitable character is and what it can do at a star grade, with the chips that the player
// has for the next one. Grade 0 is not unlocked yet; it shows the first. A preview tells which martial arts come next.
void ShowCharCard(UIElement& card, const CharTemplate& charTemplate, int starGrade, bool isPreview = false);

}  // namespace sorvane
