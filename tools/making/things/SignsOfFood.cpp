/*
 * Holds the signs of food, drink and medicine as pairs of a name and a text that describes the
 * shapes. Nothing is drawn here: SignsOfFood only hands out a view of its table, and FindSign
 * looks through it before the other families. Tables such as kItems and kActions name a sign by
 * the same word, so renaming one here means changing it there as well. The coordinates are laid
 * out for the square of 128 units that Svg shows, which lets one text serve pictures of all sizes.
 */
#include "Signs.h"

namespace making {

// Food, drink, medicine.
std::span<const NamedSign> SignsOfFood() {
    // Shapes run from back to front: in Pill the disc of 46 comes before the one of 42 and the
    // character last, so swapping the discs would bury the smaller. Semicolons part the shapes,
    // and so do the line breaks inside the raw strings, which belong to the text; joining two
    // lines needs a semicolon in their place. Mind the two uses of b: in the first place, as in
    // Pill, it stands where others write a material such as gold, in the second, as in LunchTower,
    // it stands beside o, l and t.
    static const NamedSign signs[] = {
        {"Tin", R"(steel- o 64 110 42 12; steel b 22 20 84 90; steel o 64 20 42 12; steel+ o 64 20 33 8; steel- l 3 M22 44Q64 60 106 44
steel- l 3 M22 84Q64 100 106 84; white+.7 l 5 M36 40V96)"},
        {"Oranges",
         R"(orange o 36 90 30; orange o 92 90 30; orange o 64 46 30; green M64 18C72 4 92 4 96 12 88 24 74 24 64 18Z; wood- l 4 M64 24V14
orange- o 36 78 2; orange- o 92 78 2; white+.7 l 4 M46 40C48 32 54 28 60 28; white+.7 l 4 M18 84C20 76 26 72 32 72; white+.7 l 4 M74 84C76 76 82 72 88 72)"},
        {"PineappleBun", R"(orange M12 82C10 46 36 24 64 24s54 22 52 58C114 102 14 102 12 82Z
gold M19 70C22 42 42 30 64 30s42 12 45 40C90 84 38 84 19 70Z
gold- l 3 M33 46L58 79; gold- l 3 M50 34L84 77; gold- l 3 M72 32L101 68; gold- l 3 M95 46L68 79; gold- l 3 M78 34L44 77; gold- l 3 M56 32L27 68
white+.6 o 46 40 11 5)"},
        {"MilkTea", R"(white l 9 M92 50C118 46 116 86 88 86
white M24 34H96L90 102Q89 112 78 112H42Q31 112 30 102Z
tea M28 42H92L91 54H29Z; tea+ M30 42H90V45H30Z
red M29 64H91L90 72H30Z
white+.8 l 5 M40 78L42 100
white.7 l 5 M48 26C42 18 54 14 48 4; white.7 l 5 M70 26C64 18 76 14 70 4)"},
        {"IcedTea", R"(red l 6 M78 30L92 4L108 2
glass M28 28H96L88 108Q87 116 78 116H46Q37 116 36 108Z
orange M31 44H93L87 106Q86 112 78 112H46Q38 112 37 106Z
glass+.8 M42 50l18 4-4 17-17-4Z; glass+.7 M66 60l18-4 3 17-17 4Z; glass+.6 M46 78l16-2 2 15-16 2Z
sun o 74 92 14; sun- l 2 M74 79V105; sun- l 2 M61 92H87; sun- l 2 M65 83L83 101
white+.7 l 4 M40 52L45 98)"},
        {"Noodles", R"(wood l 5 M84 52L120 8; wood l 5 M94 54L126 18
red M10 54H118C118 90 96 108 82 110H46C32 108 10 90 10 54Z
red- b 44 108 40 8 3
sun M18 54C22 36 106 36 110 54C96 62 32 62 18 54Z
gold- l 3 M28 52C40 44 52 60 64 50S88 44 100 52; gold- l 3 M34 56C48 50 60 62 74 54S90 52 94 56
cream M34 46C34 34 52 32 56 44 52 52 38 54 34 46Z; cream M62 42C64 32 80 34 80 44 76 52 64 50 62 42Z
green l 4 M84 48l10-6; green l 4 M54 38l8-6
gold o 64 82 12; red- t 64 89 20 麵
white.7 l 4 M46 26C40 18 52 14 46 4; white.7 l 4 M66 24C60 16 72 12 66 2)"},
        {"FriedNoodles", R"(white o 64 82 56 28; blue o 64 78 48 22; white o 64 76 44 19
tea M26 74C24 52 46 42 64 42s40 10 38 32C96 88 32 88 26 74Z
tea+ l 4 M32 70C44 56 56 76 70 62S92 60 96 72; tea+ l 4 M40 58C50 50 60 64 74 52; gold l 4 M38 78C52 70 70 84 90 76
brown M44 56l14-6 8 8-14 7Z; brown M70 66l14-4 6 9-15 4Z; brown M52 72l12-3 5 7-12 4Z
green l 4 M60 50l12 6; green l 4 M40 66l8 6; green l 4 M84 56l6 8
white.7 l 4 M52 32C46 24 58 20 52 8; white.7 l 4 M74 32C68 24 80 20 74 8)"},
        {"FishBalls", R"(wood l 6 M22 112L108 18
gold o 36 96 17; gold o 56 74 17; gold o 76 52 17; gold o 96 30 17
orange-.35 M20 100a17 17 0 0 0 32 2 22 22 0 0 1-32-2Z; orange-.35 M40 78a17 17 0 0 0 32 2 22 22 0 0 1-32-2Z; orange-.35 M60 56a17 17 0 0 0 32 2 22 22 0 0 1-32-2Z; orange-.35 M80 34a17 17 0 0 0 32 2 22 22 0 0 1-32-2Z
white+.8 o 30 89 5 3; white+.8 o 50 67 5 3; white+.8 o 70 45 5 3; white+.8 o 90 23 5 3)"},
        {"Cookies", R"(blue M18 60H110V104Q110 114 64 114T18 104Z; gold o 64 60 46 14; ink o 64 60 39 10
gold o 44 50 17; gold o 82 48 18; gold o 64 38 19
brown o 58 32 3; brown o 70 34 3; brown o 64 44 3; brown o 78 44 3; brown o 88 52 3; brown o 40 46 3; brown o 48 54 3
blue+ M26 80Q64 92 102 80V88Q64 100 26 88Z; gold o 64 92 9)"},
        {"LunchTower", R"(wood l 6 M28 40C28 2 100 2 100 40
red b 20 36 88 24 5; red b 20 60 88 24 5; red b 20 84 88 28 5
gold b 20 56 88 5; gold b 20 80 88 5
gold o 64 96 10; red- t 64 101 14 九
wood b 24 32 8 78 3; wood b 96 32 8 78 3; red+ b 38 42 52 4 2)"},
        {"SoupPot", R"(brown M16 52H112V84C112 104 92 112 64 112S16 104 16 84Z
brown l 9 M16 62H6; brown l 9 M112 62H122
orange o 64 52 48 14; tea o 64 52 41 10; red o 50 50 7 4; cream o 74 54 9 4; green l 3 M60 46l10 2
brown+.5 M24 66C24 88 34 100 46 104L40 106C24 100 20 84 20 66Z
white.7 l 5 M46 34C38 24 54 18 46 4; white.7 l 5 M66 30C58 20 74 14 66 2; white.7 l 5 M86 34C78 24 94 18 86 6)"},
        {"Steamer", R"(wood M14 66H114V98Q114 110 64 110T14 98Z; wood+ M14 72H114V77H14Z; wood- M14 88H114V91H14Z
wood o 64 66 50 15; cream o 64 64 43 11
cream M28 60C26 44 38 38 46 38S66 44 64 60C58 68 34 68 28 60Z; cream M64 60C62 44 74 38 82 38S102 44 100 60C94 68 70 68 64 60Z
cream- l 2 M46 38L40 54; cream- l 2 M46 38L52 54; cream- l 2 M82 38L76 54; cream- l 2 M82 38L88 54
red o 46 38 4; red o 82 38 4
white.7 l 4 M50 28C44 20 56 16 50 4; white.7 l 4 M76 28C70 20 82 16 76 4)"},
        {"RiceRoll", R"(white o 64 84 56 24; jade o 64 80 47 18; white o 64 78 43 15
cream M26 66Q28 56 38 56H92Q102 56 102 66V72Q102 80 92 80H36Q26 80 26 70Z; cream M34 52Q36 42 46 42H84Q94 42 94 52V58H34Z
brown.9 M30 70C50 62 74 80 98 68V74C74 86 50 70 30 78Z; red o 48 50 4; green l 3 M60 46l8 4; green l 3 M76 50l8-3
wood l 4 M84 40L120 14; wood l 4 M92 46L124 26)"},
        {"Teapot", R"(a l 9 M96 50C124 40 124 92 92 90
a l 12 M30 74C16 68 18 46 8 40
a M28 56C28 34 100 34 100 56V84C100 108 84 112 64 112S28 108 28 84Z
a o 64 44 27 9; b o 64 32 7; a+.6 M36 60C36 80 38 90 46 100L40 98C32 88 31 74 32 60Z
b l 4 M40 74C52 62 76 86 90 72
white.7 l 5 M10 28C4 20 16 16 10 4)"},
        {"TeaBowl", R"(wood o 64 104 46 10
a M20 46H108C108 78 90 98 76 100H52C38 98 20 78 20 46Z; a o 64 46 44 12; tea o 64 47 37 8; tea+.7 o 54 45 14 3
b l 4 M34 68C50 78 78 78 94 68; a+.6 M28 56C32 76 40 86 50 92L46 92C34 84 26 70 24 56Z
white.7 l 6 M46 30C36 20 56 14 46 2; white.7 l 6 M72 30C62 20 82 14 72 2)"},
        {"Pill", R"(b o 64 68 46; a o 64 64 42
a+.7 M34 50C40 34 56 28 70 30 52 34 42 44 38 58Z
b o 64 66 20; a- t 64 75 24 丸)"},
        {"BigPill", R"(gold M64 4L76 34 108 20 94 52 126 64 94 76 108 108 76 94 64 124 52 94 20 108 34 76 2 64 34 52 20 20 52 34Z
a o 64 64 36; a+.7 M38 52C44 38 56 34 68 34 54 38 46 48 42 60Z; gold o 64 66 18; a- t 64 74 22 仙)"},
        {"Sachet", R"(cream M24 26L104 18 110 104 30 112Z; cream- l 2 M26 44L106 36; cream- l 2 M64 40L68 108
a M44 52L86 48 90 84 48 88Z; cream+ t 67 79 28 散
cream+ M24 26L104 18 106 32 26 40Z; red o 100 26 5)"},
        {"BalmJar", R"(a M20 56H108V92Q108 112 64 112T20 92Z; cream M26 66Q64 80 102 66V88Q64 104 26 88Z
b M16 38H112V54Q64 68 16 54Z; b o 64 38 48 14; b+.7 o 54 35 26 5; a t 64 92 20 膏)"},
        {"RiceCake", R"(white o 64 100 54 14
red M18 64L64 44 110 64V88L64 108 18 88Z; red+ M18 64L64 44 110 64 64 84Z
pink M34 62L64 50 94 62 64 76Z; gold o 64 62 12 6; cream t 40 92 17 福; cream t 88 92 17 運
green M60 44C50 30 62 22 66 14 70 24 80 32 68 44Z)"},
        {"Gourd", R"(red l 5 M42 66C58 74 74 74 88 64
a M64 18C84 18 88 34 82 46 78 54 82 56 92 66 110 86 98 116 64 116S18 86 36 66C46 56 50 54 46 46 40 34 44 18 64 18Z
a+.7 M50 30C52 24 58 22 62 23 56 28 54 36 56 44Z; a+.6 M38 78C34 92 40 104 50 108 44 98 44 88 48 76Z
wood b 57 6 14 16 3; red M42 56Q64 66 88 54L90 62Q64 76 40 64Z
b o 68 88 18; a- t 68 96 22 藥)"},
        {"TonicBottle",
         R"(brown b 48 8 32 18 4; a M50 26H78V40C98 48 100 60 100 74V104Q100 114 90 114H38Q28 114 28 104V74C28 60 30 48 50 40Z
cream M32 62H96V98H32Z; red o 64 80 14; cream t 64 87 19 酒; a+.6 M38 52Q44 44 54 42L54 48Q44 52 42 58Z)"},
        {"MedicineBox", R"(brown l 8 M46 34V22Q46 14 54 14H74Q82 14 82 22V34
white b 10 34 108 76 10; red b 10 34 108 14 7; steel b 56 50 16 10 2
red M56 60H72V72H84V88H72V100H56V88H44V72H56Z; white+.9 l 4 M20 58V96)"},
        {"FirstAid", R"(red l 7 M40 40C40 12 88 12 88 40; red M18 38H110L102 104Q100 112 92 112H36Q28 112 26 104Z
red+.5 M24 46H40L44 106H32Z; white o 66 74 25; red M60 58H72V68H82V80H72V90H60V80H50V68H60Z
cream M84 26l24 10-6 12-24-10Z; cream- o 92 36 2; cream- o 98 39 2)"},
        {"Ginseng",
         R"(green M62 30C40 30 30 14 22 16 30 2 54 6 62 22Z; green M66 30C88 30 98 14 106 16 98 2 74 6 66 22Z; red o 58 14 5; red o 68 10 5; red o 76 16 5
cream M52 30H76C86 48 90 58 112 72 114 78 96 76 84 72 90 90 102 100 98 118 84 108 76 96 66 82 58 96 48 108 30 120 28 104 42 92 46 72 32 78 16 82 16 74 36 62 44 48 52 30Z
cream- l 2 M54 44Q64 48 74 44; cream- l 2 M52 56Q62 60 74 56; cream- l 2 M50 68Q60 72 72 70)"},
        {"IceCream", R"(wood M42 62H86L64 122Z; wood- l 2 M50 66L72 100; wood- l 2 M78 66L58 100; wood- l 2 M64 64L80 80
pink o 46 48 21; cream o 82 48 21; a o 64 30 23; a+.8 o 56 22 7 4; white+.8 o 38 42 5 3; red o 64 8 7
brown l 3 M74 20l5 6; brown l 3 M60 36l6-2; brown l 3 M84 42l5 5)"},
        {"LunchBox", R"(steel b 10 34 108 70 12; iron b 16 40 96 58 8
cream b 20 44 52 50 6; cream- o 30 54 2; cream- o 40 62 2; cream- o 50 52 2; cream- o 34 80 2; cream- o 60 84 2; cream- o 56 70 2
red M26 66L62 58 66 68 30 76Z; red- l 2 M36 64l4 9; red- l 2 M46 62l4 9
green b 76 44 32 22 5; green+ l 3 M82 60l8-10; green+ l 3 M92 60l8-10; gold o 92 82 13 11; orange o 92 82 7 6
wood l 5 M6 116H104)"},
        {"RoastGoose", R"(steel l 5 M64 4V20C80 20 78 34 66 34
orange M58 28C52 46 60 50 46 58 18 72 14 104 40 114 64 122 100 116 104 92 108 68 84 62 76 54 70 48 78 34 70 28Z
red.6 M40 74C24 84 28 104 46 108 34 98 34 86 44 78Z; orange+.8 M70 62C88 66 96 78 92 92 86 78 78 70 66 68Z
orange M92 88C110 88 116 102 112 112 102 110 92 104 88 98Z; orange- l 3 M52 90C62 96 74 94 80 86)"},
    };
    // The view takes its length from the array, so a new sign needs a new entry and no count. It
    // doesn't own the entries: they have to be static, or the view would point at an array that is
    // gone once the function returns. Characters such as 麵 are plain bytes in these strings, and
    // Svg writes no XML declaration, which makes a reader of the SVG expect UTF-8; the source must
    // be kept in that encoding. The order of the entries has no effect on a search, as long as no
    // name stands here twice.
    return signs;
}

}  // namespace making
