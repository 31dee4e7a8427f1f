#include "Composition.h"

namespace making {

namespace {

using enum Hour;

// By the picture of the ending.
const Scene kEndings[] = {
    {1, "stairwell", Night,
     "@landlady:crossed 250 520; Briefcase 560 880 1.4 brown; BoxingGlove 740 880 1.4 red; Note 660 890 .8; ^Invoices 700 430 1.4 10; "
     "^Invoices 560 350 1 -14"},
    {801, "office", Dusk,
     "PunchClock 260 880 2.2; Boss 560 880 2.4 brown; RunShoes 780 890 .8 brown; RunShoes 880 890 .8 blue; !gold 500 560 400"},
    {802, "office", Day, "@1004:hips 500 600; @youth:salute 240 520; @girl:salute 770 520; ^MilkTea 660 420 .8; ^Certificate 330 390 1"},
    {803, "lift", Day, "@1006:point 640 610; @youth:stride 350 520; ^Tie 350 340 .7 -14"},
    {804, "rooftop", Night, "@1001:palms 500 610; Briefcase 230 890 1.2 brown; ^Tie 760 520 1 20 red; !gold 500 620 380"},
    {805, "boss", Night, "Boss 500 880 3 red; Crown 500 520 .9 gold; Crack 230 890 .8 red; Paper 790 880 1.3; !gold 500 520 320"},
    {806, "boss", Dusk, "Newspaper 430 880 2.6; ^Fist 400 700 .5 0; Scissors 680 890 1.1 red; Letter 820 880 1.4; SoupPot 180 890 1"},
    {201, "market", Day,
     "@vendor:offer 270 560; @granny:offer 740 540; CarryPole 510 890 1.7 jade; ^Leaf 510 600 .8 0 green; ^Heart 510 420 1 0 red; "
     "^Sparkles 640 380 .6 0 sun"},
    {202, "bridge", Night, "Tram 520 880 3.4; ^Punch 280 500 1.6; @uncle:think 870 530; !gold 300 500 300"},
    {203, "peak", Night, "Boulder 500 890 3 steel; !gold 500 700 420; @girl:wave 190 450; @youth:wave 830 450"},
    {204, "vault", Day, "Safe 500 880 2.6; Coins 240 890 2; Coins 770 890 2.1; ^Shield 500 430 1.2 0 gold red; Ledger 660 890 1"},
    {205, "stall", Dusk,
     "Teapot 480 800 1.9 jade; TeaBowl 310 800 1 jade; TeaBowl 650 800 1 jade; ^Wind 760 470 1.2 0 white; ^Leaf 230 420 .8 0 jade"},
    {206, "office", Day, "@1003:pocket 330 600; Sofa 690 880 2.1 jade; ^MoonSleep 690 450 1.3; Magazine 560 890 1 red; MilkTea 880 880 1"},
    {207, "office", Dusk, "PunchClock 300 880 2.6; ^Certificate 690 470 2; ^Pen 800 640 1 20 blue; !gold 690 480 320"},
    {208, "library", Night,
     "@1005:hold 300 580; Books 620 880 2.2 red; Books 840 880 1.8 jade; ^OpenBook 620 440 1.2 -8 purple; !gold 700 600 320"},
    {209, "alley", Dusk, "@2013:salute 240 550; Boss 540 880 2.4 brown; ^Crown 540 420 .6 0 gold; Tooth 800 880 1.6; !gold 540 620 340"},
    {210, "stall", Night,
     "RoundTable 500 890 2.7 red; SoupPot 500 720 1.8; ^Cloud 500 470 1 0 white; MoneyBag 170 890 1.3; @vendor:offer 860 540"},
    {211, "street", Dusk,
     "@granny:wave 160 500; @vendor:offer 350 530; @landlady:wave 850 520; RoundTable 600 900 1.9 red; RoastGoose 600 720 1.2; ^Lantern "
     "260 330 1; ^Lantern 500 330 1; ^Lantern 740 330 1"},
    {212, "stall", Day,
     "@2206:salute 270 580; Teapot 520 800 1.7 jade; TeaBowl 650 800 .9 jade; ^Speech 740 450 1.3 0 cream red; ^Handshake 740 440 .6"},
    {213, "court", Dawn, "@uncle:palms 200 530; @1004:palms 500 600; @granny:palms 800 500; ^Medal 500 330 .8 0 gold; SoupPot 650 890 .9"},
    {214, "street", Day,
     "@1006:carry 330 590; MoneyBag 560 880 1.5; Cat 700 880 1.3; ^Clover 600 420 1.2 0 green; ^Ticket 790 480 1.1 12 red; !sun 600 440 "
     "280"},
    {215, "home4", Night, "Piano 270 880 2.1; Cat 270 640 1; Sofa 680 880 2.2 red; Television 880 890 1.3; !gold 560 700 380"},
    {301, "studio", Night, "@1:chest 500 590; ^Heart 720 420 1 10 pink; ^Record 270 440 1.1 0 pink; ^MoonSleep 830 560 .7"},
    {302, "river", Dusk, "@2:offer 420 590; @1002:hip 650 590; ^Camera 230 440 1.2 -10 iron; ^Heart 540 290 .7 0 red"},
    {303, "clinic", Dusk, "@3:hip 470 590; TonicBottle 740 880 1.4 brown; ^Note 740 430 1.6 6; ^Heart 250 440 1 0 red"},
    {401, "village", Night, "@1001:offer 330 570; @2401 640 600; Ox 150 880 1.4 brown; Lantern 500 880 1.2; !gold 500 800 340"},
    {402, "tailor", Dusk, "@1002:hold 470 600; ^Shirt 760 470 1.8 0 red; ^Needle 250 440 1 0 gold; ^Sparkles 640 380 .7 0 sun"},
    {403, "estuary", Dusk, "@1003:raised 400 610; Drum 660 880 2.4 red; ^Shockwave 660 640 1.4 0 gold; Dragonboat 880 850 1.3 red"},
    {404, "peak", Dusk, "@1004:offer 370 590; @uncle:salute 650 540; ^Letter 515 560 .9 -8; !gold 515 560 220; TeaBowl 820 880 .9"},
    {405, "library", Dusk, "@1005:offer 470 590; OpenBook 740 880 1.9 jade; ^Paper 640 420 1 -10; !gold 640 420 260"},
    {406, "vault", Dusk,
     "@1006:hold 450 610; Ledger 710 880 1.4; Ledger 840 890 1.2; ^Bead 650 440 .5 0 purple; ^Bead 730 420 .5 0 purple; ^Bead 810 440 .5 0 "
     "purple"},
    {999, "street", Dawn, "@2201:fists 110 440 780; @2205:guard 250 440 780; @1003:pocket 500 600; Newspaper 680 890 1.3"},
};

// The comic that begins a life: three pages for each character, five for one without a story.
const Scene kSlides[] = {
    {10001, "title", Night, "Briefcase 600 900 1.1 brown; @clerk:behind 470 560"},
    {10002, "street", Dawn, "@clerk:think 500 600; Briefcase 690 890 1 brown"},
    {10003, "office", Day, "@boss:point 400 560; @clerk:salute 640 560; ^Clock 500 330 .9 0 red"},
    {10004, "rooftop", Night, "@clerk:palms 500 610; ^Qi 640 420 .9 0 jade"},
    {10005, "peak", Dusk, "@clerk:hips 500 600; ^Sparkles 640 400 .9 0 sun"},
    {10011, "village", Day, "@1001:fists 560 620; Ox 360 900 1.7 brown"},
    {10012, "bridge", Dawn, "@1001:stride 500 620; Bus 640 740 1.4 red; ^Bird 380 330 .7 0 white"},
    {10013, "office", Day, "@1001:fists 420 620; @fen 660 560; ^Paper 620 360 .9 14"},
    {10021, "tailor", Day, "@1002:hold 480 610; ^Needle 660 400 .9 0 pink"},
    {10022, "neon", Night, "@1002:ready 500 620; ^Slash 620 420 1.4 0 white"},
    {10023, "trading", Day, "@1002:offer 450 610; ^Scissors 640 420 1 14 red; @chief:think 680 540"},
    {10031, "estuary", Dusk, "@1003:raised 480 620; Drum 640 900 1.6 red"},
    {10032, "stall", Day, "@1003:carry 500 620; Steamer 660 800 1; Steamer 330 800 1"},
    {10033, "office", Day, "@1003:hold 450 620; Mop 660 890 1.4; ^Dizzy 640 420 .7"},
    {10041, "rooftop", Dusk, "@1004:kick 480 600; ^Letter 640 400 1 12; ^Bird 360 330 .7 0 white"},
    {10042, "lift", Day, "@1004:palms 500 620; ^Wind 640 260 1 0 white"},
    {10043, "office", Dawn, "@1004:stride 480 620; PunchClock 680 890 1.3; ^Clock 340 230 .8 0 red"},
    {10051, "library", Day, "@1005:hold 500 610; ^Whisper 640 250 .8 0 jade"},
    {10052, "library", Night, "@1005:palms 500 610; ^OpenBook 360 420 .8 -16 jade; ^OpenBook 640 380 .9 14 purple; ^Qi 500 800 0.9 0 jade"},
    {10053, "accounts", Day, "@1005:carry 470 610; @boss 680 550; ^Whisper 560 270 .7 0 red"},
    {10061, "accounts", Night, "@1006:hold 480 620; Abacus 660 890 1.2 purple; Candle 340 890 .9; !gold 340 820 260"},
    {10062, "yard", Night,
     "@1006:point 430 620; ^Bead 600 460 .4 0 purple; ^Bead 660 430 .4 0 purple; ^Bead 720 410 .4 0 purple; @2201 680 560"},
    {10063, "trading", Day, "@1006:crossed 480 620; Ledger 660 890 1.2; ^Coin 640 410 .7"},
};

// Pages of help.
const Scene kLessons[] = {
    {1, "office", Day,
     "^SmileGreat 180 560 1.1 0 gold; ^Flame 340 470 1.1 0 orange; ^Clover 500 430 1.1 0 green; ^Medal 660 470 1.1 0 gold; ^HeartBeat 820 "
     "560 1.1 0 red; Calendar 500 880 1.6 red"},
    {100, "trading", Day, "PunchClock 240 880 2; ^ChartUp 500 480 1.7 0 jade; MilkTea 620 880 1.1; Coins 800 880 1.6"},
    {200, "home3", Day, "^House 500 480 2 0 cream; Dummy 200 880 1.6; Books 760 880 1.6; ^Ticket 780 440 1.1 10 red"},
    {300, "peak", Dusk,
     "^WalledCity 210 560 1.4 0 brown; ^Containers 420 460 1.3; ^Temple 640 450 1.3; ^Lighthouse 830 560 1.4; StepPrints 500 880 1.6 wood"},
    {400, "arena", Night, "GoBoard 500 880 3; ^CrossedSwords 500 470 1.5; @2012:guard 170 500; @1001:fists 840 520"},
};

}  // namespace

void AddStories(Orders& orders) {
    for (const Scene& scene : kEndings)
        orders.push_back({"bundles/endingimages/" + std::to_string(scene.Id) + ".jpg", scene, Cut::Square, 900});
    for (const Scene& scene : kSlides)
        orders.push_back({"bundles/comicslides/" + std::to_string(scene.Id) + (scene.Id <= 10005 ? ".png" : ".jpg"), scene, Cut::Tall,
                          scene.Id <= 10005 ? 500 : 640});
    for (const Scene& scene : kLessons)
        orders.push_back({"pictures/Placeholder/TutorialImages/" + std::to_string(scene.Id) + ".jpg", scene, Cut::Wide, 660});
}

}  // namespace making
