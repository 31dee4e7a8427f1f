#pragma once

#include <atomic>
#include <concepts>
#include <stdexcept>
#include <utility>

namespace sorvane {

// A handle was used whose object is gone. It ends the step that did so; the frame goes on.
class GoneError : public std::logic_error {
public:
    using std::logic_error::logic_error;
};

// What others may still hold when it is destroyed. They hold it as Ref.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}  // a copy is an object of its own
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked();

    // Destroyed, though its memory may last until the end of the frame.
    bool IsGone() const { return gone_; }
    // How many handles point here.
    int HandleCount() const;

protected:
    // Every handle reads as none from now on.
    void Forget();

private:
    template <class T>
    friend class Ref;

    struct Life {
        std::atomic<int> Holders{1};
        bool Over = false;
    };

    Life* Hold() const;
    static void Release(Life* life);
    [[noreturn]] static void ThrowGone();

    mutable Life* life_ = nullptr;
    bool gone_ = false;
};

// A handle that reads as none the moment its object is destroyed. Keep objects as Ref; parameters
// and results are plain pointers and references, which are good for the rest of the frame.
// Handles may be copied on any thread and are read on the main thread only.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object), life_(object ? object->Hold() : nullptr) {}
    Ref(T& object) : Ref(&object) {}
    Ref(const Ref& other) : object_(other.object_), life_(other.life_) {
        if (life_) ++life_->Holders;
    }
    Ref(Ref&& other) noexcept : object_(other.object_), life_(other.life_) { other.life_ = nullptr; }
    // Also to a part of the object: its handle reads as none together with the object's own.
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : object_(other.Get()), life_(object_ ? other.life_ : nullptr) {
        if (life_) ++life_->Holders;
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(object_, other.object_);
        std::swap(life_, other.life_);
        return *this;
    }
    ~Ref() {
        if (life_) Tracked::Release(life_);
    }

    T* Get() const { return life_ && !life_->Over ? object_ : nullptr; }
    operator T*() const { return Get(); }

    // Throw GoneError when there is none.
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!life_ || life_->Over) Tracked::ThrowGone();
        return *object_;
    }
    // The object's own: panel[MailBox::Title].
    template <class Key>
    decltype(auto) operator[](const Key& key) const {
        return (**this)[key];
    }

private:
    template <class U>
    friend class Ref;

    T* object_ = nullptr;
    Tracked::Life* life_ = nullptr;
};

}  // namespace sorvane
