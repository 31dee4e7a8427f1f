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

void DebugHub::AddLogAction(int key, Then<const std::string&> logAction) { Add(LogDict, key, std::move(logAction), nullptr); }
void DebugHub::ClearLogAction(int key) { Clear(LogDict, key, "Log Action"); }
void DebugHub::Log(int key, const std::string& message) {
    if (!LogDict) return;
    if (const auto action = Find(LogDict, key))
        action(message);
    else
        LogInfo("Unregistered Debug Hub Log [" + ToText(key) + "]: " + message);
}

void DebugHub::AddAction(int key, Done action) { Add(ActionDict, key, std::move(action), "Overriding existing Debug Log Action. Key: "); }
void DebugHub::ClearAction(int key) { Clear(ActionDict, key, "Action"); }
void DebugHub::RunAction(int key) { Run(Find(ActionDict, key)); }

void DebugHub::AddObjectAction(int key, Then<const std::any&> objectAction) {
    Add(ObjectDict, key, std::move(objectAction), "Overriding existing Debug Object Action. Key: ");
}
void DebugHub::ClearObjectAction(int key) { Clear(ObjectDict, key, "Object Action"); }
void DebugHub::ObjAction(int key, const std::any& obj) { Run(Find(ObjectDict, key), obj); }

}  // namespace sorvane
