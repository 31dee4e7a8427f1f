// Clips and state machines, which stand in files of their own beside the layouts.

#include <algorithm>

#include "engine/LayoutReader.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

// "0:160 0.25:320": times and values.
Clip::Track ReadTrack(LayoutTag& tag, ClipValue value) {
    Clip::Track track;
    track.Value = value;
    track.Child = tag.Text("child").value_or("");
    // The track's easing is copied into each of its keys.
    const Easing easing = tag.Choice<Easing>("easing").value_or(Easing::Smooth);
    const std::string keys = tag.Content();
    for (const std::string_view word : SplitWords(keys)) {
        // In "0.25:320" the colon is at 4, giving the time 0.25 and the value 320. Without a colon
        // both positions are held to the word's size, because substr throws beyond it. The lines
        // below read *time and *number without asking, so they rely on Fail not returning.
        const size_t colon = std::min(word.find(':'), word.size());
        const auto time = ParseFloat(word.substr(0, colon)), number = ParseFloat(word.substr(std::min(colon + 1, word.size())));
        if (!time || !number) tag.Fail("\"" + std::string(word) + "\" should be a time and a value, such as 0.5:100");
        // An equal time is refused too. ReadClip takes the last key's time as the track's length,
        // which holds only while times rise.
        if (!track.Keys.empty() && *time <= track.Keys.back().Time)
            tag.Fail("\"" + std::string(word) + "\" should come later than what stands before it");
        track.Keys.push_back({*time, *number, easing});
    }
    // ReadClip calls back() on the keys of each finished track, so there must be at least one.
    if (track.Keys.empty()) tag.Fail("a track needs a time and a value, such as 0:1");
    tag.Finish();
    return track;
}

// The value that a tag like <alpha> or <scalex> changes.
std::optional<ClipValue> ValueOf(std::string_view tag) {
    // The tags come from the names of the enumeration: "scalex" finds an entry named ScaleX. The
    // tag itself is not lowered, so it must be written in small letters.
    for (const EnumNames::Entry& entry : NamesOf(ClipValue{}).Entries())
        if (LowerCase(entry.Name) == tag) return static_cast<ClipValue>(entry.Value);
    return std::nullopt;
}

// What a clip and a state have in common. Tags that are not part of a clip are left over.
std::vector<LayoutTag> ReadClip(LayoutTag& tag, Clip& clip) {
    clip.Name = tag.Text("name").value_or("");
    if (clip.Name.empty()) tag.Fail("<" + std::string(tag.Name()) + "> needs a name");
    clip.Loop = tag.Flag("loop").value_or(false);
    clip.Rate = tag.Number("rate").value_or(0);
    // Read before the children, because a call without a time of its own takes this one.
    const auto length = tag.Number("length");
    std::vector<LayoutTag> others;
    for (LayoutTag& child : tag.Children()) {
        if (const auto value = ValueOf(child.Name())) {
            clip.Tracks.push_back(ReadTrack(child, *value));
            clip.Length = std::max(clip.Length, clip.Tracks.back().Keys.back().Time);
        } else if (child.Name() == "call") {
            Clip::Event event;
            // Without "at" and without a length the time is -1, which stands for the end until
            // that is known.
            event.Time = child.Number("at").value_or(length.value_or(-1));
            event.Operation = child.Text("operation").value_or("OnClick");
            event.Argument = child.Slot("argument").value_or(0);
            child.Finish();
            clip.Events.push_back(event);
            clip.Length = std::max(clip.Length, event.Time);
        } else {
            // The caller judges these: a clip refuses them, and a state accepts <go>.
            others.push_back(child);
        }
    }
    // A given length wins even where tracks or calls run longer.
    if (length) clip.Length = *length;
    // Has to wait for all children, since a later track may be longer: a call that stands before a
    // track ending at 0.5 gets 0.5.
    for (Clip::Event& event : clip.Events)
        if (event.Time < 0) event.Time = clip.Length;  // at the end
    // Stable, so that calls at the same time keep their order from the file.
    std::stable_sort(clip.Events.begin(), clip.Events.end(), [](const Clip::Event& a, const Clip::Event& b) { return a.Time < b.Time; });
    return others;
}

}  // namespace

std::vector<std::shared_ptr<const Clip>> ReadClips(const LayoutSource& source) {
    LayoutTag root(source, source.Root());
    if (root.Name() != "clips") root.Fail("a file of clips begins with <clips>");
    std::vector<std::shared_ptr<const Clip>> clips;
    for (LayoutTag& tag : root.Children()) {
        if (tag.Name() != "clip") tag.Fail("<clips> holds only <clip>");
        auto clip = std::make_shared<Clip>();
        for (const LayoutTag& other : ReadClip(tag, *clip)) other.Fail("a clip cannot change <" + std::string(other.Name()) + ">");
        tag.Finish();
        clips.push_back(std::move(clip));
    }
    return clips;
}

std::shared_ptr<const StateMachine> ReadMachine(const LayoutSource& source) {
    LayoutTag root(source, source.Root());
    if (root.Name() != "machine") root.Fail("a file of a state machine begins with <machine>");
    auto machine = std::make_shared<StateMachine>();
    // A <go> may name a state that stands further down, so names are checked only after all states
    // are read. The tag is kept with the name so that the failure is reported on the <go> itself.
    std::vector<std::pair<std::string, LayoutTag>> targets;
    const auto readChange = [&targets](LayoutTag& tag) {
        StateMachine::Change change{tag.Text("trigger").value_or(""), tag.Text("state").value_or("")};
        targets.emplace_back(change.State, tag);
        tag.Finish();
        return change;
    };
    for (LayoutTag& tag : root.Children()) {
        if (tag.Name() == "go") {
            // Directly under <machine>, a <go> holds for whatever state is current.
            machine->FromAnyState.push_back(readChange(tag));
            continue;
        }
        if (tag.Name() != "state") tag.Fail("<machine> holds only <state> and <go>");
        StateMachine::State state;
        state.OnEntry = tag.Text("entry").value_or("");
        state.OnExit = tag.Text("exit").value_or("");
        // The state's name, tracks and calls all land in its clip; the name is copied out below,
        // where the check of the targets looks for it.
        for (LayoutTag& other : ReadClip(tag, state.Clip)) {
            if (other.Name() != "go") other.Fail("a state cannot change <" + std::string(other.Name()) + ">");
            state.Changes.push_back(readChange(other));
        }
        state.Name = state.Clip.Name;
        tag.Finish();
        machine->States.push_back(std::move(state));
    }
    for (const auto& [name, tag] : targets)
        if (std::none_of(machine->States.begin(), machine->States.end(), [&name = name](const auto& state) { return state.Name == name; }))
            tag.Fail("there is no state \"" + name + "\"");
    return machine;
}

}  // namespace sorvane
