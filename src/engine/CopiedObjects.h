#pragma once

#include <unordered_map>
#include <vector>

#include "engine/Behaviour.h"

namespace sorvane {

// What became what when a part of the tree was copied.
class CopiedObjects {
public:
    void Add(const Tracked& original, Tracked& copy) { copies_[&original] = &copy; }
    void Add(const Behaviour& original, Behaviour& copy) {
        copies_[&original] = &copy;
        behaviours_.push_back(&copy);
    }
    const std::vector<Behaviour*>& Behaviours() const { return behaviours_; }

    // Makes a reference into the original one into the copy, and leaves others alone.
    template <class T>
    void Relink(Ref<T>& reference) const {
        if (auto found = copies_.find(reference.Get()); found != copies_.end()) reference = static_cast<T*>(found->second);
    }

private:
    std::unordered_map<const Tracked*, Tracked*> copies_;
    std::vector<Behaviour*> behaviours_;
};

}  // namespace sorvane
