/*
 * Turns the tags of a layout into a tree of LayoutPart, and makes scene objects from that tree.
 * Reading comes first: it checks what is written, fails at mistakes, and fills the parts with
 * steps, small functions that carry what they need. Making comes later: it creates an object, runs
 * its steps in the order in which they were read, and goes on to the parts below. While reading,
 * part.Has collects the kinds of behaviour that a part will hold, and Surroundings hands down what
 * a tag means for those inside it. Later checks rely on part.Has, so the kind of a tag is read
 * before its control, extras and slots.
 */
#include "engine/LayoutReader.h"

#include <algorithm>

#include "engine/Animator.h"
#include "engine/Button.h"
#include "engine/Canvas.h"
#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/LayoutGroup.h"
#include "engine/Look.h"
#include "engine/Mask.h"
#include "engine/Particles.h"
#include "engine/Resources.h"
#include "engine/SafeArea.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/Toggle.h"
#include "engine/UIElement.h"

namespace sorvane {

namespace {

// The order matters: AxesOf adds up 1 for the width and 2 for the height, which makes 3, All, for
// both. Safe stands behind All so that HasWidth and HasHeight count it as both axes.
SORVANE_ENUM(Axes, None, Width, Height, All, Safe)

bool HasWidth(Axes axes) { return axes == Axes::Width || axes >= Axes::All; }
bool HasHeight(Axes axes) { return axes >= Axes::Height; }
// Width alone gives 1, height alone 2, neither gives 0, which is None.
Axes AxesOf(bool width, bool height) { return static_cast<Axes>((width ? 1 : 0) + (height ? 2 : 0)); }

// "left", "top right": a point from 0 at the left or top to 1; what is not named stays.
Vector2 ReadPoint(LayoutTag& tag, const char* attribute, Vector2 point) {
    // Each word sets one coordinate and leaves the other, so "top" on a default of (0.5, 0.5)
    // gives (0.5, 0).
    static const std::map<std::string_view, std::pair<float Vector2::*, float>> words{
        {"left", {&Vector2::x, 0}}, {"right", {&Vector2::x, 1}}, {"top", {&Vector2::y, 0}}, {"bottom", {&Vector2::y, 1}}};
    const std::optional<std::string> text = tag.Text(attribute);
    if (!text) return point;
    // The words work one after another and a later one wins: "center left" gives (0, 0.5), but
    // "left center" gives (0.5, 0.5), because center sets both coordinates.
    for (const std::string_view word : SplitWords(*text)) {
        if (word == "center") {
            point = {0.5f, 0.5f};
            continue;
        }
        const auto found = words.find(word);
        // Fail has to leave the function here, since the line after it reads what was found.
        if (found == words.end())
            tag.Fail(std::string(attribute) + "=\"" + *text + "\" should be made of left, right, top, bottom, center");
        point.*found->second.first = found->second.second;
    }
    return point;
}

TextAlign ToAlign(float part) { return part == 0 ? TextAlign::Start : part == 1 ? TextAlign::End : TextAlign::Middle; }

// Runs while objects are made, not while the layout is read. A missing picture is therefore no
// failure of the layout: it is logged, and the caller gets an empty reference, which it has to
// expect if it looks into the sprite.
Ref<Sprite> LoadSprite(const std::string& path, const std::string& where) {
    Ref<Sprite> sprite = TheEngine().Resources.LoadSprite(path);
    if (!sprite) TheEngine().Layouts.LogOnce(where + ": there is no picture " + path);
    return sprite;
}

// The slots of elements: the attribute that names one, and how an object fills it. An included layout
// may hold what is asked for anywhere.
struct SlotKind {
    // Attribute is also the word looked up in part.Has, so it must be spelled as the Read methods
    // insert it there. Name is the object that an included layout may set aside for this slot.
    const char *Attribute, *Name;
    void (*Fill)(UIElement& element, int index, SceneObject& object);
};

// Searches with Find, not Get, so that an object made from an included layout is looked through as
// well. If there is nothing of the type, the slot stays as it was.
template <class T, Slots<T> UIElement::*slots>
void Fill(UIElement& element, int index, SceneObject& object) {
    if (T* item = object.Find<T>()) (element.*slots).Set(index, *item);
}
template <Slots<SceneObject> UIElement::*slots>
void FillObject(UIElement& element, int index, SceneObject& object) {
    (element.*slots).Set(index, object);
}

// The steps keep references to these entries, which works because the table lives as long as the
// program. Rect and object take the object itself and so need no entry in part.Has.
constexpr SlotKind kSlots[] = {
    {"label", "Label", Fill<Label, &UIElement::Labels>},
    {"outline", "Outline", Fill<Outline, &UIElement::Outlines>},
    {"image", "Image", Fill<Image, &UIElement::Images>},
    {"raw", "Raw", Fill<RawImage, &UIElement::RawImages>},
    {"animation", "Animation", Fill<ClipPlayer, &UIElement::Animations>},
    {"input", "Input", Fill<InputField, &UIElement::InputFields>},
    {"slider", "Slider", Fill<Slider, &UIElement::Sliders>},
    {"button", "Button", Fill<Button, &UIElement::Buttons>},
    {"rect", "Rect", FillObject<&UIElement::RectTrans>},
    {"object", "Object", FillObject<&UIElement::GameObjects>},
    {"particles", "Particles", Fill<Particles, &UIElement::Particles>},
    {"layoutgroup", "LayoutGroup", Fill<LayoutGroup, &UIElement::LayoutGroups>},
    {"fadegroup", "FadeGroup", Fill<FadeGroup, &UIElement::CanvasGroups>},
    {"element", "Element", Fill<UIElement, &UIElement::Elements>},
};

// Kinds whose behaviour ReadExtras takes for a Widget when it sets drawn and touches; a kind that
// is none would make it follow a null pointer.
constexpr const char* kPainted[] = {"label", "image", "raw", "particles"};

// The first object of this name, from the outermost down.
SceneObject* FindNamed(SceneObject& object, std::string_view name) {
    if (object.Name() == name) return &object;
    // Goes depth first: a match deep inside the first child comes before one directly in the
    // second.
    for (SceneObject* child : object.Children())
        if (SceneObject* found = FindNamed(*child, name)) return found;
    return nullptr;
}

// What an include is about: the object that its layout names so, or else all of it.
SceneObject& MeantFor(std::string_view name, SceneObject& object) {
    // Without a fitting name the whole object is returned, and callers then use Find to get at the
    // first behaviour of the type they want.
    SceneObject* named = FindNamed(object, name);
    return named ? *named : object;
}

// Does for parts what FindNamed does for objects, so that a missing name fails while reading and
// the steps can use what FindNamed returns without a check. It looks into included layouts too, as
// their objects will be there by then.
bool HasPart(const LayoutPart& part, std::string_view name) {
    if (part.Name == name || (part.Included && HasPart(part.Included->Root(), name))) return true;
    return std::ranges::any_of(part.Parts, [name](const auto& below) { return HasPart(*below, name); });
}

// Does not go into part.Included: ReadInclude has already put the kinds of that layout into the
// Has of the part that includes it.
void CollectKinds(const LayoutPart& part, std::set<std::string>& kinds) {
    kinds.insert(part.Has.begin(), part.Has.end());
    for (const auto& below : part.Parts) CollectKinds(*below, kinds);
}

}  // namespace

// The element passed in is the nearest one above, null if there is none, and the steps fill its
// slots.
SceneObject& LayoutPart::Make(SceneObject& parent, UIElement* element) const {
    SceneObject& object = Included ? Included->Build(parent) : SceneObject::Create(Name, parent);
    if (!Shown) object.SetShown(false);
    // Steps come before the parts below, so groups, masks and the element itself are in place when
    // the children arrive. They also get the surrounding element, since an object may fill a slot
    // there.
    for (const Step& step : Steps) step(object, element);
    // From here on the object is the element for what is below it. Its own steps have added the
    // UIElement by now.
    if (IsElement) element = object.Get<UIElement>();
    // Tags inside an include go into its object named Contents. ReadInclude has made sure that
    // there is one.
    SceneObject& inside = Included && !Parts.empty() ? *FindNamed(object, "Contents") : object;
    // Renaming earlier would hide a root called Label, Image or Contents from the steps and the
    // search above.
    if (Included && !Name.empty()) object.SetName(Name);  // in place of one by which its layout was asked for parts
    for (const auto& part : Parts) part->Make(inside, element);
    return object;
}

// The path is shared, not just held, because steps pass it on to elements long after the reader is
// gone. Steps also keep a pointer to layouts, which therefore has to outlive the parts.
LayoutReader::LayoutReader(Layouts& layouts, const LayoutSource& source, std::string path)
    : layouts_(layouts), source_(source), path_(std::make_shared<const std::string>(std::move(path))) {}

// The outermost tag has no surroundings: a slot on it fails unless it is an element that fills its
// own.
std::unique_ptr<LayoutPart> LayoutReader::Read() { return Read(LayoutTag(source_, source_.Root()), {}); }

// Makes one part from a tag and then reads its children with what this tag hands down. With a
// count the same tag is read again for each copy, and only the number differs.
std::unique_ptr<LayoutPart> LayoutReader::Read(LayoutTag tag, const Surroundings& around) {
    auto part = std::make_unique<LayoutPart>();
    // An include without a name gets an empty one, which tells Make to leave the name that its
    // layout gives.
    part->Name = tag.Text("name").value_or(tag.Name() == "include" ? "" : std::string(tag.Name()));
    part->Shown = tag.Flag("shown").value_or(true);
    Surroundings inside;
    inside.Slots = around.Slots;
    // Which slots of this element are filled, and where. It lives until the children have been
    // read, which is as long as they point to it. Each element begins an empty one, so two
    // elements may both have a slot 0.
    std::map<std::pair<std::string, int>, std::string> slots;
    // A class turns a button, a row or another tag into an element. An include is left out, as its
    // layout brings its own.
    if (tag.Name() == "element" || (tag.Name() != "include" && tag.Text("class"))) {
        part->IsElement = true;
        part->Has.insert("element");
        inside.Slots = &slots;
    }
    if (around.IsContent && tag.Name() == "scrollbar") tag.Fail("the first tag in a <scroll> is what it scrolls");
    // Placing comes first, so that later steps, such as the one for depth, start from the final
    // place.
    ReadPlace(tag, around, *part);
    ReadKind(tag, *part, inside);
    ReadControl(tag, *part, around.Number);
    ReadExtras(tag, *part);
    ReadSlots(tag, *part, around, inside);
    tag.Finish();
    // Text is used by labels and, through ReadInclude, by included layouts. Elsewhere it would
    // vanish without a word, so it fails.
    if (const std::string text = tag.Content(); !text.empty() && tag.Name() != "label" && !part->Included)
        tag.Fail("<" + std::string(tag.Name()) + "> has no use for the text \"" + text + "\"");
    for (LayoutTag& child : tag.Children()) {
        const int count = child.Whole("count").value_or(1);
        // The number is added to the slots and the action of the copy itself: with count 3, slot 2
        // becomes 2, 3 and 4. It does not reach the tags inside a copy, which start from their own
        // 0.
        for (inside.Number = 0; inside.Number < count; ++inside.Number) part->Parts.push_back(Read(child, inside));
        // Only the first tag is the content of a scroll view; all its copies count as such.
        inside.IsContent = false;
    }
    return part;
}

// Along each axis an object is stretched with its parent, or it stands at a point of it. The content of
// a scroll view stands at its beginning and is as broad as the view.
void LayoutReader::ReadPlace(LayoutTag& tag, const Surroundings& around, LayoutPart& part) {
    // A view that scrolls across has content as high as itself, starting at the left; otherwise
    // the content is as wide as the view and starts at the top.
    const Axes contentStretch = around.ScrollsAcross ? Axes::Height : Axes::Width;
    const Vector2 contentAt = around.ScrollsAcross ? Vector2{0, 0.5f} : Vector2{0.5f, 0};
    const auto given = tag.Choice<Axes>("stretch");
    const Axes stretch = given.value_or(around.IsContent ? contentStretch : Axes::None);
    const Vector2 at = ReadPoint(tag, "at", around.IsContent ? contentAt : Vector2{0.5f, 0.5f});
    // In tags y runs down from the top, but for anchors and pivots it runs up. An object at the
    // top has at.y 0 and so a pivot of 1, hanging from its upper edge.
    const Vector2 pivot = tag.Pair("pivot").value_or(Vector2{at.x, 1 - at.y});
    const auto size = tag.Pair("size");
    // A size goes before width and height, which are then not asked for at all.
    const auto width = size ? std::optional(size->x) : tag.Number("width"), height = size ? std::optional(size->y) : tag.Number("height");

    const bool isWide = HasWidth(stretch), isHigh = HasHeight(stretch);
    const auto& frame = around.Inside;
    // Without a margin, the frame of the picture around insets the object, but only along axes on
    // which it stretches. A margin that is given counts on both axes.
    const auto [left, top, right, bottom] = tag.Sides("margin").value_or(
        std::array{isWide ? frame[0] : 0, isHigh ? frame[1] : 0, isWide ? frame[2] : 0, isHigh ? frame[3] : 0});
    Vector2 place = tag.Pair("offset").value_or(Vector2{});
    // The position is that of the pivot. Stretched with left 10, right 30 and pivot 0.5, it is 10
    // - 0.5 * 40 = -10, and the width is the parent's less 40. Not stretched, the margin pushes
    // away from the edge the object stands at; in the middle it has no effect.
    place.x += isWide ? left - pivot.x * (left + right) : at.x == 0 ? left : at.x == 1 ? -right : 0;
    place.y += isHigh ? bottom - pivot.y * (bottom + top) : at.y == 0 ? -top : at.y == 1 ? bottom : 0;

    // A stretched axis has its anchors at 0 and 1, another has both at one point, with y turned
    // round again.
    const Vector2 min{isWide ? 0 : at.x, isHigh ? 0 : 1 - at.y}, max{isWide ? 1 : at.x, isHigh ? 1 : 1 - at.y};
    const Vector2 less{left + right, top + bottom};
    // An include that says nothing about its place keeps the one from its layout. As the content
    // of a scroll view it is placed even so, because its default point is not the middle.
    const bool isIncluded = tag.Name() == "include", isPlaced = given || width || height || place != Vector2{} || at != Vector2{0.5f, 0.5f};
    if (!isIncluded || isPlaced)
        part.Steps.push_back([=](SceneObject& object, UIElement*) {
            // Read before the anchors change, as the size depends on them. It is what an axis
            // keeps that is neither stretched nor given a size.
            const Vector2 own = object.Size();
            object.SetAnchors(min, max);
            object.SetPivot(pivot);
            object.SetSizeDelta({isWide ? -less.x : width.value_or(own.x), isHigh ? -less.y : height.value_or(own.y)});
            object.SetAnchoredPosition(place);
            // An included layout keeps the size that it gets here.
            if (auto* fitter = isIncluded ? object.Get<ContentFitter>() : nullptr)
                fitter->SetFits(fitter->FitsWidth() && !isWide && !width, fitter->FitsHeight() && !isHigh && !height);
        });
    if (stretch == Axes::Safe) part.Steps.push_back([](SceneObject& object, UIElement*) { object.Add<SafeArea>(); });
    if (const auto depth = tag.Number("depth"))
        part.Steps.push_back([=](SceneObject& object, UIElement*) {
            // Only z is replaced; x and y come from the placing step, which has run before.
            const Vector3 where = object.LocalPosition();
            object.SetLocalPosition({where.x, where.y, *depth});
        });
    if (const auto scale = tag.Pair("scale")) part.Steps.push_back([=](SceneObject& object, UIElement*) { object.SetScale(*scale); });
    if (const auto rotation = tag.Number("rotation"))
        part.Steps.push_back([=](SceneObject& object, UIElement*) { object.SetRotation(*rotation); });
    // An axis is free if it neither stretches nor has a number of its own.
    ReadSize(tag, part, !isWide && !width, !isHigh && !height);
}

// What has no size is as large as its text, its picture or its children need. A row or column around it
// may know better.
void LayoutReader::ReadSize(LayoutTag& tag, LayoutPart& part, bool isWidthFree, bool isHeightFree) {
    const std::string_view kind = tag.Name();
    const bool fits = kind == "label" || kind == "row" || kind == "column" || kind == "grid";
    // Given outright, fit works for every kind and also on axes with a size. Otherwise a label or
    // group fits along its free axes: one with a width fits its height alone.
    const Axes fit = tag.Choice<Axes>("fit").value_or(AxesOf(fits && isWidthFree, fits && isHeightFree));
    if (fit != Axes::None)
        part.Steps.push_back([=](SceneObject& object, UIElement*) { object.Add<ContentFitter>(HasWidth(fit), HasHeight(fit)); });
    // Groups follow their children, not the picture behind them, and the other kinds left out here
    // take no size from a sprite.
    const bool shows = !fits && kind != "particles" && kind != "include" && kind != "raw";
    // A picture of 64 by 32 on a tag with width 100 sets only the height, to 32. The size is known
    // once the picture loads, so this waits until the object is made; if the picture is missing,
    // the size stays.
    if (const auto sprite = shows ? tag.Text("sprite") : std::nullopt; sprite && (isWidthFree || isHeightFree))
        part.Steps.push_back([=, path = *sprite, where = tag.Where()](SceneObject& object, UIElement*) {
            const Ref<Sprite> picture = LoadSprite(path, where);
            if (picture && isWidthFree) object.SetWidth(picture->Size().x);
            if (picture && isHeightFree) object.SetHeight(picture->Size().y);
        });
    if (const auto share = tag.Number("grow")) part.Steps.push_back([=](SceneObject& object, UIElement*) { object.Add<Growing>(*share); });
    for (const auto& [attribute, covers] : {std::pair{"aspect", false}, {"covers", true}})
        if (const auto ratio = tag.Number(attribute))
            part.Steps.push_back([=, covers = covers](SceneObject& object, UIElement*) { object.Add<AspectFitter>(*ratio, covers); });
}

// Fills part.Has and inside. The first four kinds return early because they have no use for a
// picture behind them or read theirs in their own way.
void LayoutReader::ReadKind(LayoutTag& tag, LayoutPart& part, Surroundings& inside) {
    const std::string_view kind = tag.Name();
    if (kind == "include") return ReadInclude(tag, part, inside);
    if (kind == "label") return ReadLabel(tag, part);
    if (kind == "raw") return ReadRaw(part);
    if (kind == "particles") return ReadParticles(tag, part);

    // All others may show a picture behind what is in them.
    const auto sprite = tag.Text("sprite");
    // The picture is added before the button, slider or group, whose steps follow.
    if (kind == "image" || sprite || tag.Text("color") || tag.Text("blur")) ReadImage(tag, part);
    // The insets of the frame become the default margins of stretched children. This has to stand
    // before ReadGroup, which takes them as padding instead.
    if (const Look::Frame* frame = sprite ? layouts_.Look().FrameOf(*sprite) : nullptr) inside.Inside = frame->Inside;
    if (kind == "object" || kind == "element" || kind == "image") return;
    if (kind == "row" || kind == "column" || kind == "grid") return ReadGroup(tag, part, inside);
    if (kind == "scrollbar") return ReadScrollBar(tag, part);

    // Tells ReadControl that there is something to work. A scroll bar has returned before this and
    // so takes no action.
    part.Has.insert("control");
    if (kind == "button") return ReadButton(tag, part);
    if (kind == "slider") return ReadSlider(tag, part);
    if (kind == "toggle") return ReadToggle(tag, part);
    if (kind == "input") return ReadInput(tag, part);
    if (kind == "scroll") return ReadScroll(tag, part, inside);
    tag.Fail("there is no tag <" + std::string(kind) + ">");
}

// Its text and pictures take the place of those inside.
void LayoutReader::ReadInclude(LayoutTag& tag, LayoutPart& part, Surroundings& inside) {
    const std::string path = tag.Text("layout").value_or("");
    part.Included = layouts_.Load(path);
    if (!part.Included) tag.Fail("there is no layout " + path);
    const LayoutPart& root = *part.Included->root_;
    // From here on the include counts as having all that is somewhere in its layout, so that
    // checks for labels, controls and slots treat it like other tags.
    CollectKinds(root, part.Has);
    ReadText(tag, part);
    if (const auto sprite = tag.Text("sprite")) {
        if (!part.Has.contains("image")) tag.Fail(path + " has no image for the sprite");
        part.Steps.push_back([sprite = *sprite, where = tag.Where()](SceneObject& object, UIElement*) {
            MeantFor("Image", object).Find<Image>()->SetSprite(LoadSprite(sprite, where));
        });
    }
    if (const auto icon = tag.Text("icon")) {
        if (!HasPart(root, "Icon")) tag.Fail(path + " has nothing named Icon");
        part.Steps.push_back([icon = *icon, where = tag.Where()](SceneObject& object, UIElement*) {
            // The name is known to exist, but the object may show no picture, and then nothing
            // happens.
            if (auto* image = FindNamed(object, "Icon")->Get<Image>()) image->SetSprite(LoadSprite(icon, where));
        });
    }
    if (tag.Children().empty()) return;
    if (!HasPart(root, "Contents")) tag.Fail(path + " has nothing named Contents for the tags inside");
    // The tags inside belong to the element around the include, as Make passes that one on, and
    // not to one that the included layout is itself.
    if (root.IsElement) tag.Fail(path + " is an element; what is inside would be its own");
    inside.Inside = {};
}

// As it stands there, or by its key in the player's language.
void LayoutReader::ReadText(LayoutTag& tag, LayoutPart& part) {
    const std::string text = tag.Content();
    const auto key = tag.Text("key");
    if (text.empty() && !key) return;
    if (!text.empty() && key) tag.Fail("it has a key and a text");
    if (!part.Has.contains("label")) tag.Fail("there is no label for the text");
    part.Steps.push_back([layouts = &layouts_, text, key](SceneObject& object, UIElement*) {
        Label& label = *MeantFor("Label", object).Find<Label>();
        key ? layouts->ShowText(label, *key) : label.SetText(text);
    });
}

void LayoutReader::ReadImage(LayoutTag& tag, LayoutPart& part) {
    // Set for every tag with a picture, so a button with a sprite can fill an image slot too.
    part.Has.insert("image");
    const std::string path = tag.Text("sprite").value_or(""), where = tag.Where();
    const auto frame = tag.Sides("frame");
    const auto color = tag.Color("color");
    const auto keepsAspect = tag.Flag("keepsaspect");
    const auto fill = tag.Number("fill");
    const auto direction = tag.Choice<FillDirection>("filldirection");
    const auto blur = tag.Number("blur");
    const bool glows = tag.Flag("glows").value_or(false);
    part.Steps.push_back([=](SceneObject& object, UIElement*) {
        auto& image = object.Add<Image>();
        if (!path.empty()) image.SetSprite(LoadSprite(path, where));
        if (frame) image.SetFrame((*frame)[0], (*frame)[1], (*frame)[2], (*frame)[3]);
        if (color) image.SetColor(*color);
        // With a color, the image does not count on a sprite, so it can be a plain area. Without
        // one it is marked as needing its picture.
        image.SetNeedsSprite(!color);
        if (keepsAspect) image.SetKeepsAspect(*keepsAspect);
        if (fill) image.SetFill(*fill);
        if (direction) image.SetFillDirection(*direction);
        if (blur) image.SetBlur(*blur);
        if (glows) image.SetGlows(true);
    });
}

void LayoutReader::ReadRaw(LayoutPart& part) {
    part.Has.insert("raw");
    part.Steps.push_back([](SceneObject& object, UIElement*) { object.Add<RawImage>(); });
}

void LayoutReader::ReadLabel(LayoutTag& tag, LayoutPart& part) {
    part.Has.insert("label");
    const auto font = tag.Number("font");
    const auto color = tag.Color("color"), rim = tag.Color("rim");
    const bool bold = tag.Flag("bold").value_or(false), wraps = tag.Flag("wrap").value_or(true),
               shrinks = tag.Flag("shrink").value_or(false);
    const Vector2 align = ReadPoint(tag, "align", {0.5f, 0.5f});
    part.Steps.push_back([=](SceneObject& object, UIElement*) {
        auto& label = object.Add<Label>();
        if (font) label.SetFontSize(*font);
        if (color) label.SetColor(*color);
        label.SetBold(bold);
        label.SetWrapping(wraps);
        label.SetShrinks(shrinks);
        label.SetAlign(ToAlign(align.x), ToAlign(align.y));
    });
    // After the step that adds the label, as the step for the text looks for it.
    ReadText(tag, part);
    // The attribute outline also names a slot in ReadSlots, so asking for the slot is enough to
    // get the outline.
    if (!rim && !tag.Text("outline")) return;
    part.Has.insert("outline");
    part.Steps.push_back([=](SceneObject& object, UIElement*) {
        auto& outline = object.Add<Outline>();
        if (rim) outline.SetColor(*rim);
    });
}

void LayoutReader::ReadParticles(LayoutTag& tag, LayoutPart& part) {
    part.Has.insert("particles");
    ParticleSettings settings;
    const std::string path = tag.Text("sprite").value_or(""), where = tag.Where();
    settings.Burst = tag.Whole("burst").value_or(settings.Burst);
    // The pointers lead into the local settings and are used up in the loop below. The step takes
    // a copy of the settings, not these pointers.
    const std::pair<const char*, float*> numbers[] = {
        {"persecond", &settings.PerSecond}, {"length", &settings.Length},           {"life", &settings.Life},
        {"speed", &settings.Speed},         {"speedspread", &settings.SpeedSpread}, {"direction", &settings.Direction},
        {"spread", &settings.Spread},       {"gravity", &settings.Gravity},         {"grainspread", &settings.SizeSpread},
        {"spin", &settings.Spin},
    };
    for (const auto& [attribute, value] : numbers) *value = tag.Number(attribute).value_or(*value);
    // The pair is the size at the beginning and at the end.
    if (const auto grain = tag.Pair("grain")) settings.Size = grain->x, settings.EndSize = grain->y;
    settings.Color = tag.Color("color").value_or(settings.Color);
    // Without an end color the grains keep their color and fade to an alpha of 0. It builds on
    // settings.Color, so that is read first.
    settings.EndColor = tag.Color("endcolor").value_or(Color{settings.Color.r, settings.Color.g, settings.Color.b, 0});
    settings.Glows = tag.Flag("glows").value_or(false);
    settings.Trails = tag.Flag("trails").value_or(false);
    settings.Plays = tag.Flag("play").value_or(false);
    // Mutable, because the step puts the loaded picture into its own copy of the settings.
    part.Steps.push_back([=](SceneObject& object, UIElement*) mutable {
        if (!path.empty()) settings.Sprite = LoadSprite(path, where);
        object.Add<Particles>(settings);
    });
}

void LayoutReader::ReadGroup(LayoutTag& tag, LayoutPart& part, Surroundings& inside) {
    part.Has.insert("layoutgroup");
    LayoutSettings settings;
    settings.Kind = tag.Name() == "row" ? LayoutKind::Row : tag.Name() == "column" ? LayoutKind::Column : LayoutKind::Grid;
    settings.Spacing = tag.Pair("spacing").value_or(Vector2{});
    // With no padding given, a frame of 12 on each side becomes a padding of 12. The exchange also
    // empties the insets for the children, which would otherwise get them a second time as
    // margins. It runs even if a padding is given, since the argument of value_or is evaluated in
    // either case.
    const auto padding = tag.Sides("padding").value_or(std::exchange(inside.Inside, {}));
    settings.Left = padding[0], settings.Top = padding[1], settings.Right = padding[2], settings.Bottom = padding[3];
    // A row starts at the left with its children in the middle of its height; columns and grids
    // start at the top, in the middle of the width.
    settings.Align = ReadPoint(tag, "align", settings.Kind == LayoutKind::Row ? Vector2{0, 0.5f} : Vector2{0.5f, 0});
    settings.SizesChildren = tag.Flag("sizes").value_or(false);
    settings.FillsBreadth = tag.Flag("spread").value_or(false);
    settings.Cell = tag.Pair("cell").value_or(settings.Cell);
    settings.Columns = tag.Whole("columns").value_or(0);
    settings.From = ReadPoint(tag, "from", settings.From);
    const bool alike = tag.Flag("alike").value_or(false);
    part.Steps.push_back([settings, alike](SceneObject& object, UIElement*) {
        object.Add<LayoutGroup>(settings);
        if (alike) object.Add<TextFitter>();
    });
}

// What buttons, sliders, toggles, fields and scroll views have in common. An included layout may hold
// one anywhere.
void LayoutReader::ReadControl(LayoutTag& tag, LayoutPart& part, int number) {
    const auto interactable = tag.Flag("interactable");
    // Calls names whom the action goes to and means nothing alone, hence the failure below.
    const auto action = tag.Slot("action");
    const std::string element = tag.Text("calls").value_or("");
    if (!interactable && !action && element.empty()) return;
    // Makes sure that Find in the step returns a control, also inside an include.
    if (!part.Has.contains("control")) tag.Fail("<" + std::string(tag.Name()) + "> has nothing that a finger could work");
    if (!action && !element.empty()) tag.Fail("calls=\"" + element + "\" needs an action");
    part.Steps.push_back([=](SceneObject& object, UIElement*) {
        auto& control = *object.Find<Control>();
        if (interactable) control.SetInteractable(*interactable);
        // Copies of a tag get actions in sequence: action 5 with count 3 gives 5, 6 and 7.
        if (action) control.SetAction(*action + number, element);
    });
}

void LayoutReader::ReadButton(LayoutTag& tag, LayoutPart& part) {
    part.Has.insert("button");
    const Look::Frame* frame = layouts_.Look().FrameOf(tag.Text("sprite").value_or(""));
    // The tint is copied out, so the step does not depend on the frame living on.
    const auto closed = frame ? frame->Closed : std::nullopt;
    part.Steps.push_back([=](SceneObject& object, UIElement*) {
        auto& button = object.Add<Button>();
        if (closed) button.SetDisabledTint(*closed);
    });
}

void LayoutReader::ReadSlider(LayoutTag& tag, LayoutPart& part) {
    part.Has.insert("slider");
    // Without a value the slider starts at its minimum. The step sets the range first, so that the
    // value meets the limits it belongs to.
    const float min = tag.Number("min").value_or(0), max = tag.Number("max").value_or(1), value = tag.Number("value").value_or(min);
    const bool whole = tag.Flag("whole").value_or(false);
    part.Steps.push_back([=](SceneObject& object, UIElement*) {
        auto& slider = object.Add<Slider>();
        slider.SetRange(min, max);
        slider.SetWholeNumbers(whole);
        slider.SetValue(value);
    });
}

void LayoutReader::ReadToggle(LayoutTag& tag, LayoutPart& part) {
    const bool on = tag.Flag("on").value_or(false);
    part.Steps.push_back([=](SceneObject& object, UIElement*) { object.Add<Toggle>().SetOn(on); });
}

void LayoutReader::ReadInput(LayoutTag& tag, LayoutPart& part) {
    part.Has.insert("input");
    const std::optional<int> limit = tag.Whole("limit");
    const bool secret = tag.Flag("secret").value_or(false);
    part.Steps.push_back([=](SceneObject& object, UIElement*) {
        auto& field = object.Add<InputField>();
        if (limit) field.SetLimit(*limit);
        field.SetSecret(secret);
    });
}

void LayoutReader::ReadScroll(LayoutTag& tag, LayoutPart& part, Surroundings& inside) {
    // Tells ReadPlace how the first child is to be placed, along the same direction as the view
    // itself.
    inside.IsContent = true;
    inside.ScrollsAcross = tag.Flag("across").value_or(false);
    const bool across = inside.ScrollsAcross, isMasked = tag.Text("mask").has_value();
    part.Steps.push_back([=](SceneObject& object, UIElement*) {
        object.Add<ScrollView>(across, !across);
        // With a mask attribute ReadExtras adds the mask, together with its softness; adding one
        // here as well would make two.
        if (!isMasked) object.Add<Mask>();
    });
}

void LayoutReader::ReadScrollBar(LayoutTag& tag, LayoutPart& part) {
    const bool across = tag.Flag("across").value_or(false);
    part.Steps.push_back([across](SceneObject& object, UIElement*) { object.Add<ScrollBar>(!across); });
}

void LayoutReader::ReadExtras(LayoutTag& tag, LayoutPart& part) {
    const auto alpha = tag.Number("alpha");
    const auto answers = tag.Flag("answers");
    // Naming a fadegroup slot is enough to get the group, which then starts fully visible and
    // answering.
    if (alpha || answers || tag.Text("fadegroup")) {
        part.Has.insert("fadegroup");
        part.Steps.push_back([=](SceneObject& object, UIElement*) {
            auto& group = object.Add<FadeGroup>();
            group.SetAlpha(alpha.value_or(1));
            group.SetInteractable(answers.value_or(true));
        });
    }
    if (const auto order = tag.Whole("canvas"))
        part.Steps.push_back([order](SceneObject& object, UIElement*) { object.Add<Canvas>(*order); });
    if (const auto soft = tag.Sides("mask"))
        part.Steps.push_back([soft](SceneObject& object, UIElement*) {
            object.Add<Mask>().SetSoftness({(*soft)[0], (*soft)[1], (*soft)[2], (*soft)[3]});
        });
    if (const auto paths = tag.Text("clips")) {
        part.Has.insert("animation");
        std::vector<std::shared_ptr<const Clip>> clips;
        for (const std::string_view path : SplitWords(*paths)) {
            // One path may hold several clips, and all of them are added to the same player.
            const auto found = layouts_.LoadClips(path);
            if (found.empty()) tag.Fail("there are no clips " + std::string(path));
            clips.insert(clips.end(), found.begin(), found.end());
        }
        const std::string opening = tag.Text("opening").value_or("");
        // The opening clip has to be among those loaded here; without one, the player gets an
        // empty name.
        if (!opening.empty() && std::ranges::find(clips, opening, &Clip::Name) == clips.end()) tag.Fail("there is no clip " + opening);
        // Whether the opening clip changes the alpha of the object itself, which is what an empty
        // Child stands for here, and not only that of something below.
        const bool fades = std::ranges::any_of(clips, [&](const auto& clip) {
            return clip->Name == opening && std::ranges::any_of(clip->Tracks, [](const Clip::Track& track) {
                       return track.Child.empty() && track.Value == ClipValue::Alpha;
                   });
        });
        part.Steps.push_back([clips, opening, fades](SceneObject& object, UIElement*) {
            auto& player = object.Add<ClipPlayer>();
            for (const auto& clip : clips) player.AddClip(clip);
            player.SetOpening(opening);
            // An alpha attribute has already added a group in an earlier step, and that one is
            // used.
            if (fades && !object.Get<FadeGroup>()) object.Add<FadeGroup>();  // with all that is in it
        });
    }
    if (const auto path = tag.Text("machine")) {
        const auto machine = layouts_.LoadMachine(*path);
        if (!machine) tag.Fail("there is no state machine " + *path);
        part.Steps.push_back([machine](SceneObject& object, UIElement*) { object.Add<Animator>().SetMachine(machine); });
    }
    const auto drawn = tag.Flag("drawn"), touches = tag.Flag("touches");
    if (drawn || touches) {
        const auto isPainted = [&part](const char* kind) { return part.Has.contains(kind); };
        // An include is refused even if it paints something inside, because the step uses Get on
        // the object itself.
        if (part.Included || std::none_of(std::begin(kPainted), std::end(kPainted), isPainted))
            tag.Fail("nothing is painted here that could be drawn or touched");
        part.Steps.push_back([=](SceneObject& object, UIElement*) {
            auto& widget = *object.Get<Widget>();
            widget.SetDrawn(drawn.value_or(true));
            // What is not given stays: touches as the widget has it, while drawn falls back to
            // true.
            widget.SetTakesTouches(touches.value_or(widget.TakesTouches()));
        });
    }
    // A viewer of layouts does not have the game's own behaviours.
    const std::string behaviours = tag.Text("behaviour").value_or("");
    for (const std::string_view name : SplitWords(behaviours))
        part.Steps.push_back([layouts = &layouts_, name = std::string(name), where = tag.Where()](SceneObject& object, UIElement*) {
            if (!layouts->Make(name, object)) layouts->LogOnce(where + ": there is no behaviour " + name);
        });
}

// Comes last of the readers, when part.Has is complete. Its steps run last as well, so the
// behaviours they put into slots exist by then.
void LayoutReader::ReadSlots(LayoutTag& tag, LayoutPart& part, const Surroundings& around, Surroundings& inside) {
    if (part.IsElement) {
        const std::string name = tag.Text("class").value_or("UIElement");
        part.Steps.push_back([layouts = &layouts_, name, path = path_, where = tag.Where()](SceneObject& object, UIElement*) {
            // Null if there is no such class, and also if the name belongs to a behaviour that is
            // no element. A plain UIElement then stands in, so that the slot steps and Make still
            // find one.
            auto* element = dynamic_cast<UIElement*>(layouts->Make(name, object));
            if (!element) layouts->LogOnce(where + ": there is no element class " + name);
            (element ? *element : object.Add<UIElement>()).SetLayout(path);
        });
    }
    // Notes a slot as filled, under its attribute and number, and fails if it was taken before.
    // Label 0 and image 0 are different slots.
    const auto check = [&](const char* attribute, int index, auto* slots) {
        const std::string slot = std::string(attribute) + "=\"" + NameOfNumber(index) + "\"";
        if (!slots) tag.Fail(slot + " has no element above it");
        const auto [earlier, isNew] = slots->emplace(std::pair(attribute, index), tag.Where());
        if (!isNew) tag.Fail(slot + " is filled already, at " + earlier->second);
    };
    for (const SlotKind& kind : kSlots) {
        const std::vector<int> slots = tag.Slots(kind.Attribute);
        if (slots.empty()) continue;
        // A button with a class, button="0" and element="3" puts itself into slot 0 of its own
        // element, and that element into slot 3 of the one above.
        const std::string_view name = kind.Attribute;
        // An element's own slots are its own, but for the one that it fills itself.
        const bool isOwn = part.IsElement && name != "element";
        if (name != "rect" && name != "object" && !part.Has.contains(kind.Attribute))
            tag.Fail("<" + std::string(tag.Name()) + "> has no " + kind.Attribute + " to fill a slot with");
        for (const int slot : slots) {
            const int index = slot + around.Number;
            // Numbers above 999 are accepted only if IsName knows them. The check is made on the
            // sum, with the number of the copy already added.
            if (index < 0 || (index > 999 && !IsName(index))) tag.Fail("slots are counted from 0");
            check(kind.Attribute, index, isOwn ? inside.Slots : around.Slots);
            part.Steps.push_back([&kind, index, isOwn, isIncluded = part.Included](SceneObject& object, UIElement* element) {
                // The element above cannot be null here: check has failed already if there was
                // none. In an include, the object with the slot's name goes first, then the whole.
                kind.Fill(isOwn ? *object.Get<UIElement>() : *element, index, isIncluded ? MeantFor(kind.Name, object) : object);
            });
        }
    }
    // Unlike slots, a list takes many: the number of the copy is not added, so three copies with
    // list="0" all join list 0, in the order in which they are made.
    for (const int list : tag.Slots("list")) {
        if (!around.Slots) tag.Fail("list=\"" + NameOfNumber(list) + "\" has no element above it");
        if (!part.Has.contains("element")) tag.Fail("only elements stand in a list");
        part.Steps.push_back([list](SceneObject& object, UIElement* element) { element->SubLists.Add(list, *object.Find<UIElement>()); });
    }
}

}  // namespace sorvane
