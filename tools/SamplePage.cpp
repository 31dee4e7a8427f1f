/*
 * Fills a sample page with texts, items and a small drawn world, and answers its buttons.
 * OnCreated sets what no language changes, connects the actions, then calls FillBag, OpenMap and
 * SetLanguage in turn. SetLanguage writes every translated text again from the tables at the top,
 * along with the hero's values, so it also has to run after new rows are built. Widgets are found
 * by their number, so the indexes here have to agree with the layout. The state that lasts is the
 * language, the mood and the time for which the map has been swaying.
 */
#include "SamplePage.h"

#include <cmath>
#include <iterator>

#include "engine/Button.h"
#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "engine/Particles.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/Slider.h"

namespace sorvane {

namespace {

using Text = const char * [SamplePage::kLanguages];

// All texts have this order of languages, and language_ is the index: 0 is 繁, 1 is 简, 2 is EN.
constexpr Text kLanguageNames = {"繁", "简", "EN"};
constexpr Text kDay = {"第128日 · 夜", "第128日 · 夜", "Day 128 · Night"};
constexpr Text kHero = {"沈墨 · 會計俠", "沈墨 · 会计侠", "Shen Mo, Auditor"};
constexpr Text kTitle = {"白天對數，夜裏練劍", "白天对账，夜里练剑", "Ledgers by day, blades by night"};
constexpr Text kWords = {"「<color=#D93425><b>劍</b></color>還沒出鞘，報表先到了。今晚加班，明日再闖江湖！」",
                         "「<color=#D93425><b>剑</b></color>还没出鞘，报表先到了。今晚加班，明日再闯江湖！」",
                         "My <color=#D93425><b>blade</b></color> is still in its sheath, but the report is due tonight!"};
// Mood, health, spirit: the values in SetLanguage and the colours in OnCreated follow the same
// order.
constexpr Text kStats[] = {{"心情", "心情", "Mood"}, {"體魄", "体魄", "Health"}, {"劍意", "剑意", "Spirit"}};
constexpr Text kMap = {"城郊", "城郊", "Outskirts"};
constexpr Text kPlaceholder = {"請輸入俠名", "请输入侠名", "Your hero's name"};
constexpr Text kMusic = {"音樂", "音乐", "Music"};
constexpr Text kReminders = {"每日提醒", "每日提醒", "Daily reminder"};
constexpr Text kTrain = {"開始修煉", "开始修炼", "Train"};
constexpr Text kUse = {"使用", "使用", "Use"};
constexpr Text kAskTitle = {"暫別江湖？", "暂别江湖？", "Leave for now?"};
constexpr Text kAsk = {"進度已經保存。明早九點開會，請勿遲到。", "进度已经保存。明早九点开会，请勿迟到。",
                       "Your progress is saved. The morning meeting starts at nine."};
constexpr Text kStay = {"再練一會", "再练一会", "Stay"}, kLeave = {"回去睡覺", "回去睡觉", "Go home"};

// Picture is the name of a sprite below "Sample/"; Count is the number shown after the ×.
struct Item {
    const char* Picture;
    Text Name, Effect;
    int Count;
};
// Rows take their item by position, modulo five, so row 7 is 7 % 5 = 2, the book. FillBag reads
// pictures and counts from here, SetLanguage names and effects.
constexpr Item kItems[] = {
    {"Tea", {"桂花烏龍", "桂花乌龙", "Osmanthus tea"}, {"心情回復 15 點", "心情恢复 15 点", "Mood +15"}, 3},
    {"Bun", {"深夜肉包", "深夜肉包", "Midnight bun"}, {"體魄回復 10 點", "体魄恢复 10 点", "Health +10"}, 8},
    {"Book", {"太極會計學", "太极会计学", "Tai Chi accounting"}, {"劍意永久提升 2 點", "剑意永久提升 2 点", "Spirit +2 for good"}, 1},
    {"Sword", {"開信刀", "开信刀", "Letter opener"}, {"攻擊提升，僅限辦公室", "攻击提升，仅限办公室", "Attack up, in the office only"}, 1},
    {"Scroll", {"請假條", "请假条", "Leave slip"}, {"免去一日工作", "免去一日工作", "One day off work"}, 2},
};

}  // namespace

void SamplePage::OnCreated() {
    const Slots<UIElement>& amounts = SubLists[0];
    amounts[0].Labels[0].SetText("12,800");
    amounts[1].Labels[0].SetText("365");
    amounts[1].Images[0].SetSprite(TheEngine().Resources.LoadSprite("Sample/Gem"));
    // A plain number, which is why SetLanguage goes from label 5 to label 7.
    Labels[6].SetText("3");
    const Color colors[] = {{0.95f, 0.45f, 0.36f}, {0.25f, 0.75f, 0.58f}, {0.42f, 0.53f, 0.95f}};
    for (int i = 0; i < 3; ++i) SubLists[1][0].SubLists[0][i].Images[0].SetColor(colors[i]);
    // An empty name leaves the hero's label as it is.
    InputFields[0].SetOnEnd([this](const std::string& name) {
        if (!name.empty()) SubLists[1][0].Labels[0].SetText(name);
    });
    // The place in this list is the number of the action. The first one goes round the languages:
    // after 2 comes (2 + 1) % 3 = 0. The third adds rows that have no words yet, so it sets the
    // current language again.
    SetOnClickAction({
        [this](UIElement&) { SetLanguage((language_ + 1) % kLanguages); },
        [this](UIElement&) { SubLists[1][0].Animations[0].Play("Hop"); },
        [this](UIElement&) { FillBag(), SetLanguage(language_); },
        [this](UIElement&) { Train(); },
        [this](UIElement&) { Ask(); },
    });
    // The rows have to exist before SetLanguage, which walks over them to write their texts.
    FillBag();
    OpenMap();
    SetLanguage(0);
}

// The language indexes the tables unchecked, so it must lie between 0 and kLanguages - 1.
void SamplePage::SetLanguage(int language) {
    language_ = language;
    const auto set = [language](const Label& label, const Text& text) { const_cast<Label&>(label).SetText(text[language]); };
    UIElement &hero = SubLists[1][0], &dialog = SubLists[1][1];
    set(Labels[0], kDay);
    set(Labels[1], kLanguageNames);
    set(Labels[2], kMap);
    set(Labels[3], kPlaceholder);
    set(Labels[4], kMusic);
    set(Labels[5], kReminders);
    set(Labels[7], kTrain);
    set(hero.Labels[0], kHero);
    set(hero.Labels[1], kTitle);
    set(hero.Labels[2], kWords);
    // The mood comes from the field, so what Train has added survives a change of language; the
    // other two values are fixed.
    const int values[] = {mood_, 84, 47};
    for (int i = 0; i < 3; ++i) {
        UIElement& stat = hero.SubLists[0][i];
        set(stat.Labels[0], kStats[i]);
        stat.Labels[1].SetText(std::to_string(values[i]));
        stat.Sliders[0].SetValue(static_cast<float>(values[i]));
    }
    int row = 0;
    for (const SceneObject* child : GameObjects[0].Children()) {
        // The position among the children picks the item: child 6 gets 6 % 5 = 1, the bun. Label 2
        // of a row is not written here, as it holds the count from FillBag.
        const Item& item = kItems[static_cast<size_t>(row++) % std::size(kItems)];
        UIElement& entry = *child->Get<UIElement>();
        set(entry.Labels[0], item.Name);
        set(entry.Labels[1], item.Effect);
        set(entry.Labels[3], kUse);
    }
    set(dialog.Labels[0], kAskTitle);
    set(dialog.Labels[1], kAsk);
    set(dialog.Labels[2], kStay);
    set(dialog.Labels[3], kLeave);
}

// Adds 15 rows, three rounds of the five items, to those already there. It sets only what is the
// same in every language.
void SamplePage::FillBag() {
    const Ref<Template> row = TheEngine().Layouts.Load("Sample/ItemRow");
    for (int i = 0; i < 15; ++i) {
        const Item& item = kItems[static_cast<size_t>(i) % std::size(kItems)];
        UIElement& entry = *row->Build(GameObjects[0]).Get<UIElement>();
        entry.Images[0].SetSprite(TheEngine().Resources.LoadSprite(std::string("Sample/") + item.Picture));
        entry.Labels[2].SetText("×" + std::to_string(item.Count));
        // The handler keeps a Ref of its own to the row, since it runs long after this loop, and
        // using an item removes its whole row.
        entry.Buttons[0].SetOnClick([entry = Ref(entry)] { entry->Object().Destroy(); });
    }
}

// A small world that a camera draws into the raw image.
void SamplePage::OpenMap() {
    SceneObject& world = SceneObject::Create("World", Object());
    const struct {
        const char* Picture;
        float X, Z, Height;
    } things[] = {{"Pagoda", 0.6f, 3.5f, 3.4f}, {"Office", -2.6f, 2.8f, 3.2f}, {"Tree", -1.2f, 0.4f, 1.6f}, {"Tree", 2.6f, 1.6f, 1.7f},
                  {"Tree", -3.6f, -0.4f, 1.5f}, {"Tree", 3.4f, 4.2f, 1.8f},    {"Flag", 0.9f, -0.6f, 1.3f}};
    SceneObject& ground = SceneObject::Create("Ground", world);
    // The meadow's middle is at z = 2, the point that the camera circles and looks at.
    ground.SetSize({14, 14});
    ground.SetLocalPosition({0, 0, 2});
    ground.Add<Image>().SetSprite(TheEngine().Resources.LoadSprite("Sample/Meadow"));
    for (const auto& thing : things) {
        SceneObject& object = SceneObject::Create(thing.Picture, world);
        const Ref<Sprite> sprite = TheEngine().Resources.LoadSprite(std::string("Sample/") + thing.Picture);
        object.Add<Image>().SetSprite(sprite);
        // The pivot is near the foot of the picture, so an object placed at height 0 stands on the
        // ground instead of sinking in by half.
        object.SetPivot({0.5f, 0.05f});
        // The width follows from the picture's proportions: one of 200 by 400 at height 3.4
        // becomes 1.7 wide. Without a sprite there is nothing to divide by, and the size stays as
        // it was.
        if (sprite) object.SetSize({thing.Height * sprite->Size().x / sprite->Size().y, thing.Height});
        object.SetLocalPosition({thing.X, 0, thing.Z});
    }
    camera_ = Object().Add<Camera>();
    // The camera draws this world into picture_, and the raw image shows that same texture.
    camera_->SetWorld(&world);
    camera_->SetTarget(picture_);
    RawImages[0].SetTexture(picture_);
    // Puts the camera in its place at once; zero seconds leave the sway at its start.
    OnStep(0);
}

// The view of the map sways slowly.
void SamplePage::OnStep(float seconds) {
    turned_ += seconds;
    // Swings between -0.35 and 0.35 radians, about 20 degrees to each side, and takes 2π / 0.4, or
    // some 16 seconds, to go there and back.
    const float angle = std::sin(turned_ * 0.4f) * 0.35f;
    // A circle of radius 7 around z = 2, at a height of 3.6: at angle 0 the camera is at (0, 3.6,
    // -5). It needs camera_, so OpenMap has to come before the first step.
    camera_->SetPosition({std::sin(angle) * -7, 3.6f, 2 - std::cos(angle) * 7});
    camera_->LookAt({0, 1.1f, 2});
}

void SamplePage::Train() {
    UIElement& hero = SubLists[1][0];
    Animations[0].Play("Pop");
    hero.Animations[0].Play("Hop");
    hero.Particles[0].Play();
    // The old mood is kept for the tween before the field changes.
    const int from = mood_;
    // From the first 62 the clicks give 71, 80, 89 and 98, and then it starts over at 20.
    mood_ = from >= 95 ? 20 : from + 9;
    UIElement& stat = hero.SubLists[0][0];
    // The field already has its final value; only the display moves there, in 0.6 seconds. from
    // and to are copies, so another click doesn't bend a tween that is running. Halfway from 62 to
    // 71 the slider stands at 66.5 and the label says 67.
    StartTween(Tween(stat, 0.6f, [&stat, from, to = mood_] {
        return [&stat, from, to](float progress) {
            const float value = static_cast<float>(from) + static_cast<float>(to - from) * progress;
            stat.Sliders[0].SetValue(value);
            stat.Labels[1].SetText(std::to_string(static_cast<int>(std::round(value))));
        };
    }));
}

void SamplePage::Ask() {
    UIElement& dialog = SubLists[1][1];
    dialog.Object().SetShown(true);
    dialog.Animations[0].Play("Pop");
    // Both answers do the same: they hide the dialog, and the page stays open.
    for (int i = 0; i < 2; ++i) dialog.Buttons[i].SetOnClick([&dialog] { dialog.Object().SetShown(false); });
}

}  // namespace sorvane
