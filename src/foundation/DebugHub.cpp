#include "foundation/DebugHub.h"

#include <map>
#include <optional>

#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane {

namespace {

// None until the first callback of its kind is added.
template <class Action>
using Registry = std::optional<std::map<int, Action>>;

Registry<Done> ActionDict;
Registry<Then<const std::string&>> LogDict;
Registry<Then<const std::any&>> ObjectDict;

template <class Action>
void Add(Registry<Action>& registry, int key, Action action, const char* noteOnOverride) {
    if (!registry) registry.emplace();
    if (noteOnOverride && registry->contains(key)) LogInfo(noteOnOverride + ToText(key));
    (*registry)[key] = std::move(action);
}

template <class Action>
void Clear(Registry<Action>& registry, int key, const char* kind) {
    if (!registry) return;
    const std::string name = std::string(kind) + " [" + ToText(key) + "] ";
    LogInfo(name + (registry->erase(key) > 0 ? "removed" : "does not exist for Removal"));
}

// A copy, because it may clear itself.
template <class Action>
Action Find(const Registry<Action>& registry, int key) {
    const auto found = registry ? registry->find(key) : typename std::map<int, Action>::const_iterator();
    return registry && found != registry->end() ? found->second : Action();
}

}  // namespace

void DebugHub::AddLogAction(int Key, Then<const std::string&> LogAction) { Add(LogDict, Key, std::move(LogAction), nullptr); }
void DebugHub::ClearLogAction(int Key) { Clear(LogDict, Key, "Log Action"); }
void DebugHub::Log(int Key, const std::string& message) {
    if (!LogDict) return;
    if (const auto action = Find(LogDict, Key))
        action(message);
    else
        LogInfo("Unregistered Debug Hub Log [" + ToText(Key) + "]: " + message);
}

void DebugHub::AddAction(int Key, Done action) { Add(ActionDict, Key, std::move(action), "Overriding existing Debug Log Action. Key: "); }
void DebugHub::ClearAction(int Key) { Clear(ActionDict, Key, "Action"); }
void DebugHub::RunAction(int Key) { Run(Find(ActionDict, Key)); }

void DebugHub::AddObjectAction(int Key, Then<const std::any&> ObjectAction) {
    Add(ObjectDict, Key, std::move(ObjectAction), "Overriding existing Debug Object Action. Key: ");
}
void DebugHub::ClearObjectAction(int Key) { Clear(ObjectDict, Key, "Object Action"); }
void DebugHub::ObjAction(int Key, const std::any& obj) { Run(Find(ObjectDict, Key), obj); }

}  // namespace sorvane
