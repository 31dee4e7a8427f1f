/*
 * Lists what stands in three kinds of still pictures, the endings, the comic pages and the
 * lessons, and turns each row into an order for a drawing. A row holds a number, the name of a
 * place, an hour and a text that lists the contents of the picture, parted by semicolons. The
 * number becomes the file name, while the table a row stands in decides the folder, the cut and
 * the size. Nothing is drawn or checked here: the texts are passed on unread, so a misspelt word
 * in a row doesn't show while the orders are gathered.
 */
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
    {209, "alley", Dusk,
     "@2013:salute 240 550; BrokenChair 540 880 2.6 red; ^Crown 540 480 .6 0 gold; Tooth 800 880 1.6; !gold 540 620 340"},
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
    {401, "village", Night, "@1001:offer 330 570; @2401 640 600; Buffalo 150 880 1.9 brown; Lantern 500 880 1.2; !gold 500 800 340"},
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
    {10011, "village", Day, "@1001:fists 560 620; Buffalo 360 900 2.3 brown"},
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
    {10, "home2", Day,
     "Briefcase 500 880 2.5 brown; ^TonicBottle 290 520 .9 10 jade; ^Gourd 420 420 .8 -8 orange; ^Book 590 420 .8 8; ^Pill "
     "720 520 .8 0 red"},
    {11, "rooftop", Dusk, "@1003 200 540; @1001 360 570; @1005 510 530; @1002 650 550; @1006 800 570"},
    {12, "court", Day, "@1001:fists 310 570; @1002:ready 510 580; @1003:hold 720 590; ^Counter 500 330 .9 0 gold"},
    {20, "hall", Day, "@1001 130 500; @1002 280 490; @1003 430 520; @1004 580 490; @1005 720 490; @1006 870 520; !gold 500 640 420"},
    {21, "office", Day,
     "@1001:hips 380 600; ReportCard 690 880 2; ^Star 600 420 .4 0 gold; ^Star 700 390 .5 0 gold; ^Star 800 420 .4 0 gold"},
    {22, "home1", Dusk, "Desk 500 880 2.2; ^NameCard 440 520 1.4 -8; ^Pen 620 520 1 12 blue; @youth:think 850 520"},
    {23, "office", Dawn, "PunchClock 500 880 2.6; @clerk:salute 210 540; ^Sunrise 770 420 1.1"},
    {30, "home1", Night, "Mirror 640 880 2.6 gold; @1005:chest 330 570; !gold 640 640 300"},
    {31, "rooftop", Night,
     "@1002:raised 470 580; ^Star 300 400 .5 0 gold; ^Star 640 350 .8 0 gold; ^Star 780 450 .5 0 gold; ^Star 210 520 .4 0 "
     "gold; !gold 560 460 340"},
    {32, "alley", Dusk, "@2012:crossed 380 620; ^Magnifier 620 470 1.9 12; @youth:think 850 480"},
    {33, "court", Day, "@1004:guard 480 580; ^Fist 240 480 1; ^Palm 720 420 1 0; ^Boot 830 570 .9 0 brown; ^Qi 280 660 .8 0 jade"},
    {34, "home2", Night, "Scroll 500 880 2.4 red; ^Brush 640 470 1.4 18; Candle 800 880 1.3; !gold 700 640 320"},
    {100, "trading", Day, "PunchClock 240 880 2; ^ChartUp 500 480 1.7 0 jade; MilkTea 620 880 1.1; Coins 800 880 1.6"},
    {101, "trading", Day, "@clerk:hold 300 560; Typewriter 560 880 1.8 jade; ^Invoices 720 440 1.4 10; ^ChartUp 850 560 .9 0 jade"},
    {102, "pantry", Day,
     "@clerk:behind 360 540; Cushion 620 890 1.9 blue; MilkTea 800 880 1.3; ^MoonSleep 600 430 1.3 0; ^Eye 840 400 .8 0 red"},
    {103, "pantry", Day, "@girl:offer 330 550; @fen:salute 640 550; ^PineappleBun 490 420 1.1; ^Speech 780 400 1 0 cream red"},
    {104, "rooftop", Dawn, "Cushion 500 890 2.2 orange; @1005:palms 500 570 860; ^Qi 260 480 1 0 jade; ^Lotus 760 480 1 0 pink"},
    {105, "boss", Day, "@chief:offer 330 580; ^Clipboard 590 480 1.7 8; ^Clock 800 450 1 0 red; Coins 800 880 1.3"},
    {106, "boss", Day, "@clerk:salute 340 540; ^Note 520 480 1.2 8 cream; @boss:think 730 580; ^Sneeze 240 400 .8 0"},
    {107, "street", Day,
     "@clerk:stride 330 560; Briefcase 500 890 1.1 brown; Door 690 880 2.4 jade; Door 870 880 2.1 blue; ^ArrowUp 560 420 .8 "
     "60 gold"},
    {200, "home3", Day, "^House 500 480 2 0 cream; Dummy 200 880 1.6; Books 760 880 1.6; ^Ticket 780 440 1.1 10 red"},
    {202, "arena", Night, "Trophy 500 880 2.8 gold; @2501:fists 200 560; @2502:guard 800 570; !gold 500 640 340"},
    {203, "yard", Day, "Dummy 620 880 2.3; @1001:fists 340 590; ^Sparkles 560 440 .8 0 sun"},
    {204, "market", Day, "Books 330 880 1.9; OpenBook 600 880 2 jade; ^Magazine 800 460 1.2 10; @girl:hold 130 500"},
    {205, "home3", Day, "Sofa 310 880 2 blue; Dummy 560 880 1.8; Television 780 880 1.6 red; ^Wrench 560 400 1 14"},
    {206, "river", Dusk, "@girl:wave 360 550; @clerk:offer 620 560; ^Flowers 760 520 .9 10; ^Heart 490 400 .9 0 red"},
    {207, "river", Day, "Bicycle 300 890 1.8 jade; IceCream 530 880 1.5; Radio 760 880 1.6 red; ^Sun 560 400 1.1"},
    {300, "peak", Dusk,
     "^WalledCity 210 560 1.4 0 brown; ^Containers 420 460 1.3; ^Temple 640 450 1.3; ^Lighthouse 830 560 1.4; StepPrints 500 880 1.6 wood"},
    {301, "village", Dusk, "Door 500 880 3 wood; ^Letter 300 480 1.2 -10; ^Key 720 480 1.2 16 gold; !orange 500 640 300"},
    {302, "alley", Day, "@2011:guard 270 540; @2012:crossed 500 600; @2013:offer 740 580"},
    {303, "stall", Day, "@vendor:wave 310 560; ^Whisper 520 460 1.2 0 red; @uncle:think 700 540; Newspaper 860 885 1.3"},
    {400, "arena", Night, "GoBoard 500 880 3; ^CrossedSwords 500 470 1.5; @2012:guard 170 500; @1001:fists 840 520"},
    {401, "yard", Night, "@1001:fists 390 590; @1004:kick 650 580; ^Handshake 500 350 1.1"},
    {501, "library", Day, "OpenBook 500 880 2.6 red; ^StampMail 300 470 1 -10; ^Medal 500 420 1; ^StampMail 710 470 1 10"},
    {502, "library", Night, "Books 280 880 1.8; Scroll 560 880 2.2 purple; ^Star 640 420 .5 0 gold; ^MoonSleep 800 430 1.1 0"},
    {503, "hall", Day,
     "Scroll 500 880 2.4 gold; @worker:salute 170 520; @girl:salute 320 500; @uncle:salute 700 510; @guest:salute 860 540"},
    {504, "hall", Day, "@guest:salute 380 590; ^NameCard 650 480 1.8 8; ^Medal 830 560 .9"},
    {511, "stall", Dusk,
     "@1001:offer 310 580; TeaBowl 480 880 1.1 jade; TeaBowl 590 885 1.1 red; @1003:offer 760 600; ^Heart 530 400 .7 0 red"},
    {512, "street", Day, "@vendor:offer 280 570; Shutter 640 880 2.2 jade; ShopBag 850 885 1.5 red; ^Coin 480 440 .8 0 gold"},
    {513, "stairwell", Day, "^Letter 400 520 1.8 -8; ^LoveLetter 640 470 1.3 12; Gift 780 880 1.5 red; @postman:wave 160 540"},
    {514, "home1", Night, "Radio 400 880 2.2 red; Gear 680 880 1.6 gold; Gear 810 890 1.1 blue; ^Megaphone 680 430 1.1 -8"},
    {601, "arena", Day,
     "Stage 500 890 2.4 gold; @2208:carry 500 500 760; @2207:hold 200 540; @2206:guard 800 560; ^Crown 500 290 .5 0 gold"},
    {602, "department", Day, "Gift 310 880 1.7 red; Gift 500 880 2.1 gold; Gift 700 880 1.6 jade; ^Ticket 500 430 1.3 8 gold red"},
    {9999, "hall", Night, "@1006:point 320 600; @1002:ready 620 590; ^Badge 480 390 1; !gold 480 640 320"},
    {123456, "rooftop", Night, "@1003:palms 480 610; ^Medal 720 440 1.2; ^Sparkles 280 440 1 0 sun; !gold 480 620 340"},
};

}  // namespace

// Appends to whatever the caller has gathered and never looks at it, so a second call would order
// every picture twice. Two orders must not share a path, because main draws them in parallel and
// both would write the same file. Within one table the numbers therefore have to differ. Between
// the tables they may repeat, since each has its own folder: 202 is both an ending in
// bundles/endingimages and a lesson in pictures/Placeholder/TutorialImages. The tables last as
// long as the program, so their texts are still there when the orders are drawn, after this
// function has returned.
void AddStories(Orders& orders) {
    // The number goes into the name as it is, without leading zeros: the first row gives
    // bundles/endingimages/1.jpg and the second bundles/endingimages/801.jpg. The rows needn't be
    // sorted, as 801 before 201 shows, because nothing here searches by number. A new ending needs
    // only a new row with a number that this table doesn't have yet; the square cut and the size
    // of 900 are the same for all of them.
    for (const Scene& scene : kEndings)
        orders.push_back({"bundles/endingimages/" + std::to_string(scene.Id) + ".jpg", scene, Cut::Square, 900});
    // The number also chooses the format and the size. Up to 10005, which are the five pages with
    // the clerk, a page becomes a PNG with size 500; above that it becomes a JPEG with size 640.
    // So 10005 gives bundles/comicslides/10005.png and 10011 gives bundles/comicslides/10011.jpg.
    // The limit is written twice, once for the ending of the name and once for the size, and both
    // must change together, or a page would get the format of one group and the size of the other.
    // A new page numbered 10006 would already count among the JPEGs.
    for (const Scene& scene : kSlides)
        orders.push_back({"bundles/comicslides/" + std::to_string(scene.Id) + (scene.Id <= 10005 ? ".png" : ".jpg"), scene, Cut::Tall,
                          scene.Id <= 10005 ? 500 : 640});
    // Lessons are cut wide, with size 660, and are all JPEGs, so the last row gives
    // pictures/Placeholder/TutorialImages/123456.jpg. Their folder lies under pictures and not
    // under bundles like the other two. The numbers have wide gaps, for instance from 602 to 9999,
    // and that does no harm: the loop goes over the rows and not over a range of numbers, so a
    // number without a row simply gets no picture.
    for (const Scene& scene : kLessons)
        orders.push_back({"pictures/Placeholder/TutorialImages/" + std::to_string(scene.Id) + ".jpg", scene, Cut::Wide, 660});
}

}  // namespace making
