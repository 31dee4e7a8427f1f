/*
 * Holds the last family of signs and the search through all five. FindSign asks each family for
 * its table and compares names one by one, so the order of the families settles which sign wins if
 * two share a name. The signs here are texts of shapes, like those of the other families, but some
 * are put together from other signs, which they call by name. A name is therefore used in three
 * kinds of places: the entry itself, the icon tables of the things, and the texts of other signs.
 */
#include "Signs.h"

#include "Brush.h"

namespace making {

// Weather, plants, animals, marks, and the landmarks of the regions.
std::span<const NamedSign> SignsOfNature() {
    // The word put brings another sign into this one by its name, with three numbers after it. Ox,
    // Plane, Pine and Dragonboat are entries of this same array, while Tram, Bicycle, Gear or
    // Lantern are not, so a text may reach into another family. The compiler doesn't look into
    // these strings: whoever renames Ox has to change Buffalo and Village too. A change to the
    // shapes of Ox likewise concerns all three pictures. None of the four put from here contains a
    // put itself; a sign that led back to itself would describe a drawing without an end.
    static const NamedSign
        signs
            [] =
                {
                    {"Star", R"(a M64 4L82 44 124 48 92 76 102 118 64 96 26 118 36 76 4 48 46 44Z; a+.7 M64 14L54 48 16 52 42 74Z)"},
                    {"Sun",
                     R"(sun l 7 M64 4V16; sun l 7 M64 112V124; sun l 7 M4 64H16; sun l 7 M112 64H124; sun l 7 M22 22L30 30; sun l 7 M98 98L106 106; sun l 7 M22 106L30 98; sun l 7 M98 30L106 22; gold o 64 64 36; sun+.7 o 54 52 11 8)"},
                    {"SunMoon",
                     R"(gold o 44 46 32; sun l 6 M44 2V8; sun l 6 M2 46H6; sun l 6 M14 16L18 20; sun l 6 M74 16L70 20; blue M104 44C84 48 76 66 82 84 88 98 104 104 116 100 106 118 80 122 64 108 46 92 50 62 70 50 82 42 94 40 104 44Z; sun+ o 106 70 3; sun+ o 100 84 2)"},
                    {"Sunrise",
                     R"(sun.5 o 64 72 56; gold o 64 72 34; sun l 6 M64 10V24; sun l 6 M20 28L30 38; sun l 6 M108 28L98 38; jade M0 112L36 66 58 90 80 70 128 112Z; jade+.5 M36 66L20 112H0Z; green M0 112C30 92 98 92 128 112V120H0Z)"},
                    {"Drop",
                     R"(a M64 4C82 36 108 58 108 84 108 108 88 122 64 122S20 108 20 84C20 58 46 36 64 4Z; a+.7 M36 78C38 64 48 54 54 46 50 60 44 74 46 96 38 94 34 88 36 78Z)"},
                    {"Drips",
                     R"(a M40 4C52 26 68 38 68 54 68 70 56 80 40 80S12 70 12 54C12 38 28 26 40 4Z; a M92 46C100 62 112 72 112 84 112 96 104 104 92 104S72 96 72 84C72 72 84 62 92 46Z; a+.7 o 28 54 5 10; a+.7 o 82 84 4 7; blue+ l 5 M14 114C34 104 50 122 70 112S100 118 116 112)"},
                    {"Wave",
                     R"(a M4 92C4 44 34 16 70 18 104 20 118 48 104 66 98 74 84 70 86 60 88 52 78 46 68 54 56 66 68 92 124 88V118H4Z; a+ l 5 M18 84C22 54 42 32 70 30; white+ l 5 M10 106C30 96 46 112 66 104S102 110 120 102; white+ o 104 36 5; white+ o 116 48 4; white+ o 94 22 4)"},
                    {"Wind",
                     R"(a l 9 M4 42H78C104 42 100 8 80 14 72 18 72 26 78 28; a l 9 M4 64H102C130 64 124 100 104 94 96 90 98 82 104 80; a l 9 M16 86H66C86 86 84 114 68 110 62 108 60 102 64 100)"},
                    {"Cloud",
                     R"(a M32 92C4 92 2 58 28 54 28 26 66 16 80 38 100 28 124 50 112 66 126 74 118 92 104 92Z; a+.8 M36 58C38 42 50 34 62 36 50 42 46 52 46 62Z)"},
                    {"Rain",
                     R"(a M32 74C6 74 4 42 28 40 30 14 66 6 80 26 100 18 122 38 112 52 124 60 116 74 104 74Z; blue l 7 M36 88L28 106; blue l 7 M62 88L54 112; blue l 7 M88 88L80 106)"},
                    {"Bolt", R"(a M76 2L20 70H56L44 126 108 50H70Z; a+.7 M72 12L34 64H50Z)"},
                    {"Snow",
                     R"(a l 7 M64 6V122; a l 7 M14 35L114 93; a l 7 M14 93L114 35; a l 5 M48 14L64 28 80 14; a l 5 M48 114L64 100 80 114; a l 5 M10 54L30 46 26 24; a l 5 M118 74L98 82 102 104; a l 5 M10 74L30 82 26 104; a l 5 M118 54L98 46 102 24)"},
                    {"Clover",
                     R"(green l 7 M66 66C70 90 80 104 96 116; a M64 62C40 62 20 44 28 24 38 10 56 16 58 28 62 14 64 40 64 62Z; a M64 62C40 62 20 80 28 100 38 114 56 108 60 94 64 84 64 72 64 62Z; a M64 62C88 62 108 44 100 24 90 10 72 16 70 28 66 40 64 50 64 62Z; a M64 62C88 62 108 80 100 100 90 114 72 108 68 94 64 84 64 72 64 62Z
a+ l 3 M64 62L40 38; a+ l 3 M64 62L88 38; a+ l 3 M64 62L40 86; a+ l 3 M64 62L88 86)"},
                    {"Leaf",
                     R"(a M112 8C40 4 4 44 22 104 78 116 120 76 112 8Z; a- l 4 M14 118L92 30; a- l 3 M48 80L44 54; a- l 3 M48 80L76 78; a- l 3 M68 58L66 36; a- l 3 M68 58L92 54)"},
                    {"Tree",
                     R"(wood M56 66H72L78 122H50Z; green o 38 62 28; green o 90 62 28; green o 64 36 34; green+.6 o 52 24 10 7; gold o 44 56 5; gold o 84 52 5; gold o 68 70 5)"},
                    {"Pine",
                     R"(wood M58 96H70L74 124H54Z; jade M64 52L112 102H16Z; jade M64 28L104 76H24Z; jade M64 2L94 48H34Z; jade+.5 M64 2L34 48H50Z; jade+.5 M50 52L24 76H42Z)"},
                    {"Flowers",
                     R"(wood M30 74H98L90 122H38Z; wood- l 3 M34 90H94; wood- l 3 M36 106H92; green l 5 M48 74L34 40; green l 5 M64 74V30; green l 5 M80 74L96 42; red o 34 38 17; gold o 34 38 7; pink o 64 26 18; gold o 64 26 7; orange o 96 40 17; red o 96 40 7; green o 50 62 8 5; green o 80 62 8 5)"},
                    {"FlowerBasket",
                     R"(wood l 6 M22 80C22 -8 106 -8 106 80; red b 10 20 108 18 4; gold t 64 34 14 開張大吉; red o 32 66 17; pink o 64 58 19; gold o 96 66 17; gold o 32 66 6; red o 64 58 7; red o 96 66 6; green o 48 78 10 6; green o 80 78 10 6; wood M16 80H112L98 120H30Z; wood- l 3 M22 94H106; wood- l 3 M28 108H100)"},
                    {"Ox",
                     R"(cream M22 38C-4 36 0 8 10 4 8 20 24 24 40 26Z; cream M106 38C132 36 128 8 118 4 120 20 104 24 88 26Z; a M16 48L36 42 40 62Z; a M112 48L92 42 88 62Z; a M32 26Q64 14 96 26L92 76 84 104Q64 122 44 104L36 76Z; skin M42 80Q64 68 86 80L84 104Q64 120 44 104Z; ink o 54 92 5; ink o 74 92 5; ink o 48 56 6; ink o 80 56 6; white+ o 50 54 2; white+ o 82 54 2; gold l 5 M54 102C54 114 74 114 74 102; a+.6 M44 28Q54 24 62 24L56 44H46Z; ink l 4 M38 46L56 50; ink l 4 M90 46L72 50)"},
                    {"Buffalo",
                     R"(a l 5 M116 52C128 60 126 78 122 92; ink o 122 96 5 8; a- b 56 78 13 38 5; a- b 92 78 13 38 5; a b 42 80 14 40 5; a b 106 76 14 44 5; ink b 42 112 14 8 3; ink b 106 112 14 8 3; ink b 56 110 13 6 3; ink b 92 110 13 6 3; a M34 52C36 34 58 34 78 36 100 34 122 42 122 66 122 88 104 94 80 94 56 96 36 88 34 52Z; a+.5 M60 42C76 38 98 40 108 50 92 46 76 46 62 50Z; put Ox 34 48 .62)"},
                    {"Monkey",
                     R"(wood o 14 62 14; wood o 114 62 14; skin o 14 62 7; skin o 114 62 7; wood o 64 60 48; skin M30 56C28 36 56 34 64 46 72 34 100 36 98 56 106 90 88 106 64 106S22 90 30 56Z; ink o 48 60 6; ink o 80 60 6; ink o 60 78 2; ink o 68 78 2; ink l 4 M44 88Q64 102 84 88; gold b 18 26 92 8 4)"},
                    {"Bird",
                     R"(a M4 72C20 40 52 34 76 48L92 30C102 22 114 30 114 42L126 50 112 54C110 88 80 108 40 104 58 98 62 92 64 88 40 92 20 88 4 72Z; a+ M10 70C30 56 56 54 70 72 50 84 26 82 10 70Z; ink o 104 42 4; b M114 42L126 50 112 54Z)"},
                    {"Pigeon",
                     R"(steel M6 58C22 34 48 38 66 54L82 32C92 16 112 20 112 38L122 44 112 50C114 84 88 104 52 102L24 114 34 94C14 88 6 74 6 58Z; jade M86 34C90 52 104 58 112 50 114 64 96 66 84 56Z; iron M14 62C34 52 56 60 62 80 42 86 24 80 14 62Z; red o 100 34 4; orange M112 38L122 44 112 50Z; orange l 4 M56 102V116; orange l 4 M70 100V114)"},
                    {"Skull",
                     R"(a M64 8C102 8 118 34 114 62 112 78 98 82 98 90V108H30V90C30 82 16 78 14 62 10 34 26 8 64 8Z; ink o 42 58 15; ink o 86 58 15; ink M64 70L72 86H56Z; ink l 3 M50 94V108; ink l 3 M64 94V108; ink l 3 M78 94V108; a+.7 M26 42C32 28 44 20 56 18 42 28 34 38 34 50Z)"},
                    {"Ban", R"(a o 64 64 56; white o 64 64 40; a M28 20L108 100 100 108 20 28Z)"},
                    {"Cycle",
                     R"(a l 13 M22 74C14 34 52 8 84 24; a M78 4L110 30 74 46Z; a l 13 M106 54C114 94 76 120 44 104; a M50 124L18 98 54 82Z; b o 64 64 15)"},
                    {"ArrowUp", R"(a M64 4L116 62H86V118H42V62H12Z; a+.6 M64 14L28 54H48Z)"},
                    {"ArrowDown", R"(a M64 124L12 66H42V10H86V66H116Z; a+.6 M50 18H58V72H50Z)"},
                    {"Deflate",
                     R"(a M30 18C60 -2 96 12 100 44 102 66 84 80 62 78 40 76 20 60 18 42Z; a M52 76L72 78 66 92Z; a+ l 6 M58 100C46 106 58 114 44 120; a+ l 6 M72 98C82 104 72 114 86 118; a+.8 M34 34C40 24 50 20 60 20 48 28 44 36 42 46Z; ink l 4 M40 46L50 50; ink l 4 M82 42L72 48; ink l 4 M50 62Q62 54 74 62)"},
                    {"Counter",
                     R"(a M6 92V44C6 22 30 10 52 18L60 2 96 30 62 58 54 42C44 38 36 44 36 54V92Z; b M122 36V84C122 106 98 118 76 110L68 126 32 98 66 70 74 86C84 90 92 84 92 74V36Z)"},
                    {"Sparkles",
                     R"(a M54 12L66 52 106 64 66 76 54 116 42 76 2 64 42 52Z; a M104 4L110 22 126 28 110 34 104 52 98 34 82 28 98 22Z; a M104 84L109 98 122 103 109 108 104 122 99 108 86 103 99 98Z)"},
                    {"Mountain",
                     R"(a M2 112L46 26 66 58 82 36 126 112Z; white M46 26L62 54 50 50 42 58 30 56Z; a+.5 M46 26L30 56 12 112H2Z; b M92 112C104 88 116 88 126 112Z)"},
                    {"Boulder",
                     R"(a M6 108C2 70 20 50 34 26 52 6 84 10 96 30 116 44 126 78 122 108 104 120 24 120 6 108Z; a+.6 M20 76C24 54 34 40 44 28 60 16 78 18 84 24 62 28 46 46 36 78Z; a-.5 M96 34C112 50 120 78 116 106 108 112 96 114 90 114 104 92 106 60 96 34Z
ink.55 M44 52Q44 42 54 42H78Q90 44 90 56V74Q88 88 76 88H58Q46 88 44 76Z; ink.5 l 3 M56 44V60; ink.5 l 3 M67 43V60; ink.5 l 3 M78 45V60; ink.5 l 3 M48 66H76)"},
                    {"Ship",
                     R"(red M6 74H122L104 112H24Z; white b 40 44 56 30 3; iron b 58 16 20 30 3; red b 58 22 20 7; sun o 52 58 5; sun o 68 58 5; sun o 84 58 5; white.8 M74 14C86 0 104 8 98 18 88 22 80 18 74 14Z; blue l 7 M2 118C18 108 30 126 48 116S80 124 98 116 116 120 126 116)"},
                    {"Palmbeach",
                     R"(sun o 94 30 20; wood l 8 M46 104C40 74 46 50 58 34; green M58 34C36 14 14 26 8 46 26 38 42 36 58 34Z; green M58 34C64 10 90 8 102 24 86 26 72 28 58 34Z; green M58 34C44 44 38 58 42 72 54 62 58 48 58 34Z; green M58 34C80 36 90 50 90 66 74 60 64 48 58 34Z; gold M2 100C30 84 98 84 126 100V118H2Z; red M76 96C78 78 112 78 114 96Z; blue l 5 M2 118H126)"},
                    {"Plane",
                     R"(white M4 58L22 54 34 64 78 58 46 18 60 14 102 54C120 52 126 58 124 64 120 72 108 74 96 76L60 112 48 112 66 80 20 84 10 76Z; red M4 58L22 54 30 72 16 80Z; blue o 104 62 4; blue o 92 64 3; blue o 80 66 3; blue o 68 68 3)"},
                    {"Dragonboat",
                     R"(red M4 76C30 92 92 92 112 64L122 72C112 110 24 112 4 76Z; gold l 4 M12 84C36 98 88 98 112 76; jade M96 70C92 46 84 36 94 20 104 10 122 18 126 32L112 34 124 42C116 52 112 60 114 74Z; gold M92 22L80 10 98 14Z; white+ o 108 26 5; ink o 109 26 2; red M118 40L128 46 116 48Z; wood l 5 M28 62L16 106; wood l 5 M48 66L38 110; wood l 5 M68 66L60 110; wood l 5 M86 62L80 104)"},
                    {"Lighthouse",
                     R"(sun.5 M64 26L128 6V48Z; sun.5 M64 26L0 6V48Z; iron M6 118C20 92 108 92 122 118Z; white M48 38H80L88 104H40Z; red M47 50H81L83 64H45Z; red M44 78H84L86 92H42Z; iron b 42 32 44 8 2; sun b 52 16 24 18; red M46 18L64 2 82 18Z; ink b 58 92 12 12 5)"},
                    // The landmark of each region.
                    {"WalledCity",
                     R"(iron b 4 50 28 70; a b 28 30 34 90; steel b 60 44 26 76; a b 84 36 36 84; sun b 34 38 8 8; sun b 48 38 8 8; glass b 34 54 8 8; sun b 48 54 8 8; sun b 34 70 8 8; jade b 48 70 8 8; sun b 66 52 7 7; sun b 66 68 7 7; sun b 90 44 8 8; jade b 104 44 8 8; sun b 90 60 8 8; sun b 104 60 8 8; sun b 10 60 7 7; sun b 10 78 7 7; red b 24 84 20 24 2; gold t 34 102 16 牙; pink b 82 78 14 30 2; white t 89 98 12 拳; wood M58 120V98Q70 84 82 98V120Z; steel l 2 M36 30V16; steel l 2 M30 20H44; put Plane 84 16 .34)"},
                    {"Skyscraper",
                     R"(blue M6 120V50L34 40V120Z; steel M40 120V16L64 2 88 16V120Z; blue+.6 M46 20L62 10V120H46Z; white+.7 l 2 M42 34H86; white+.7 l 2 M42 48H86; white+.7 l 2 M42 62H86; white+.7 l 2 M42 76H86; blue b 92 44 30 76; sun b 98 52 7 8; sun b 110 52 7 8; sun b 98 68 7 8; sun b 12 60 7 8; sun b 12 76 7 8; put Tram 64 98 .42)"},
                    {"Containers",
                     R"(gold l 7 M96 120V8; gold l 7 M30 14H122; gold l 4 M96 8L40 14; gold l 4 M96 8L118 14; iron l 3 M44 16V40; red b 22 40 46 22 2; red- l 2 M32 42V60; red- l 2 M42 42V60; red- l 2 M52 42V60; blue b 4 74 52 22 2; blue- l 2 M16 76V94; blue- l 2 M28 76V94; blue- l 2 M40 76V94; jade b 4 98 52 22 2; jade- l 2 M16 100V118; jade- l 2 M28 100V118; jade- l 2 M40 100V118; orange b 58 98 52 22 2; orange- l 2 M70 100V118; orange- l 2 M82 100V118; orange- l 2 M94 100V118)"},
                    {"NeonStreet",
                     R"(ink b 2 20 32 100; ink b 94 14 32 106; sun b 8 30 8 9; sun b 20 46 8 9; sun b 102 26 8 9; sun b 114 44 8 9; pink b 24 26 34 58 5; white t 41 52 22 霓; white t 41 76 22 虹; jade b 66 12 34 48 5; white t 83 34 20 刀; white t 83 55 20 館; gold b 60 70 44 24 5; red t 82 88 19 栗子; iron M34 120L54 94H78L94 120Z; sun.7 o 64 108 20 6)"},
                    {"Riverbike",
                     R"(green M0 78C30 54 90 54 128 78V96H0Z; blue M0 90H128V120H0Z; white+.7 l 4 M14 106C30 98 40 112 58 104; white+.7 l 4 M74 112C88 104 102 116 116 108; wood l 6 M16 78V40; green o 16 34 16; put Bicycle 72 56 .68)"},
                    {"FleaMarket",
                     R"(wood l 5 M12 120V36; wood l 5 M116 120V36; a M4 44L22 12H106L124 44Z; white M22 12H38L30 44H4Z; white M54 12H74V44H52Z; white M90 12H106L124 44H100Z; wood b 4 84 120 14 3; put Radio 36 66 .38; put Television 70 66 .38; put Gear 102 70 .28; put Clock 54 108 .22; put Key 86 108 .24)"},
                    {"Factory",
                     R"(iron b 80 6 14 50; iron b 102 18 12 40; white.7 M88 2C100 -8 116 -2 110 8 102 12 94 8 88 2Z; a M4 120V58L32 38V58L60 38V58L88 38V58H124V120Z; sun b 14 72 16 16; sun b 38 72 16 16; sun b 62 72 16 16; sun b 98 72 16 16; ink b 52 98 26 22; ink- l 2 M22 72V88; ink- l 2 M46 72V88; ink- l 2 M70 72V88; ink- l 2 M106 72V88; put Gear 24 106 .2)"},
                    {"Village",
                     R"(green M0 84C30 66 98 66 128 84V120H0Z; cream b 24 50 80 40; iron M14 54L26 28H102L114 54Z; iron M20 30C8 32 6 22 10 18 18 26 24 28 30 28Z; iron M108 30C120 32 122 22 118 18 110 26 104 28 98 28Z; red b 56 62 16 28; gold o 68 76 2; sun b 34 62 12 12; sun b 82 62 12 12; blue M4 104C20 92 56 94 64 106 52 122 10 120 4 104Z; put Ox 98 100 .3)"},
                    {"DriedSea",
                     R"(wood l 6 M14 120V20; wood l 6 M114 120V20; wood l 5 M6 24H122; steel M30 28C18 42 18 60 30 76 42 60 42 42 30 28Z; steel M22 84L30 74 38 84Z; orange M64 28C52 42 52 60 64 76 76 60 76 42 64 28Z; orange M56 84L64 74 72 84Z; steel M98 28C86 42 86 60 98 76 110 60 110 42 98 28Z; steel M90 84L98 74 106 84Z; ink o 30 38 2; ink o 64 38 2; ink o 98 38 2; wood M8 94H62L56 120H14Z; wood M68 94H120L114 120H74Z; gold o 24 94 9; gold o 42 92 10; cream o 82 92 9; cream o 102 94 9)"},
                    {"Temple",
                     R"(jade M0 100C30 74 98 74 128 100V120H0Z; cream b 30 66 68 40; red b 36 66 8 40; red b 84 66 8 40; ink b 54 76 20 30; gold M10 72C28 66 30 54 34 46H94C98 54 100 66 118 72L110 76H18Z; gold M28 46C40 42 42 32 46 26H82C86 32 88 42 100 46L94 50H34Z; red b 50 30 28 14; gold o 64 18 7; gold l 4 M64 14V4; wood b 20 104 88 8)"},
                    {"FortuneTent",
                     R"(wood l 5 M10 120V50; wood l 5 M118 120V50; purple M64 4L124 52H4Z; gold M64 4L84 52H44Z; purple- l 2 M64 4L24 52; purple- l 2 M64 4L104 52; red b 22 80 84 40 3; gold t 64 108 24 神算; sun.6 o 64 66 20; glass o 64 66 13; gold b 54 76 20 6 2; put Lantern 24 66 .24; put Lantern 104 66 .24)"},
                    {"Golf",
                     R"(blue+ o 96 30 16; green M0 90C30 62 90 60 128 86V120H0Z; green+ o 62 94 44 12; ink o 66 94 7 3; white l 4 M66 94V18; red M66 16L104 28 66 42Z; white o 38 98 7; gold M100 92C106 84 122 84 128 92V102H104Z; green- o 12 76 14; green- o 28 70 12)"},
                    {"RiverBoat",
                     R"(jade M0 70L28 42 48 58 76 34 128 70Z; blue M0 68H128V120H0Z; put Dragonboat 62 74 .86; white+.7 l 4 M10 114C28 106 42 120 60 112S96 118 118 110)"},
                    {"DeptStore",
                     R"(a b 10 28 108 92 4; red b 4 20 120 16 4; gold t 64 34 17 百貨公司; glass b 18 44 26 22 2; glass b 51 44 26 22 2; glass b 84 44 26 22 2; sun b 16 76 38 40 2; sun b 74 76 38 40 2; ink b 56 82 16 38; skin o 35 86 6; red M26 114L30 94H40L44 114Z; skin o 93 86 6; jade M84 114L88 94H98L102 114Z; gold o 14 28 5; gold o 114 28 5)"},
                    {"MistHouse",
                     R"(sun o 100 26 16; ink M30 116V60H98V116Z; iron M18 64L40 32H88L110 64Z; sun b 42 72 14 16; ink- b 72 72 14 16; red b 58 90 14 26; put Pine 16 78 .62; put Pine 112 82 .56; white.75 M0 100C20 88 40 106 64 98S106 90 128 100V120H0Z)"},
                };
    // Static for the same reason as in the other family: the view and the pointers in it outlive
    // the call, and FindSign passes such a pointer on to its caller. This family is searched last,
    // so a new sign must not take a name that one of the other four has, or the search would stop
    // there and the one here would stay out of reach. The landmarks need not follow the numbers of
    // the regions, since kRegions ties number to name: Lighthouse, region 11, stands above, among
    // the other signs.
    return signs;
}

// Gives the shapes of the first sign with exactly this name, or nullptr if no family has it. The
// comparison is of letters and not of addresses, because one side is a string_view; capitals count
// and so does the whole length, so Sun finds neither SunMoon nor Sunrise. The name may be a slice
// of a longer text, as it needs no closing zero. The result points into a string literal: it stays
// valid until the program ends and must not be freed.
const char* FindSign(std::string_view name) {
    // The braces call all five functions before the first comparison and keep the five views alive
    // for the whole loop. A view is a pointer and a length, so copying one copies no signs. Teapot
    // is found in the first family at its fourteenth entry, while Star is reached only after the
    // four families before it have been gone through. A new family has to be added to this list as
    // well as declared in Signs.h; with the declaration alone its signs would not be found.
    for (const std::span<const NamedSign> family : {SignsOfFood(), SignsOfFighting(), SignsOfWork(), SignsOfHome(), SignsOfNature()})
        for (const NamedSign& sign : family)
            if (sign.Name == name) return sign.Shapes;
    // Reached when all five families have been gone through without a match, for instance after a
    // slip in a table, since names there are plain strings that the compiler can't check. Null
    // says that there is no such sign, which is different from a sign whose text is empty. A
    // caller has to test for it before making a std::string or a string_view of the result, as
    // neither may be built from a null pointer.
    return nullptr;
}

}  // namespace making
