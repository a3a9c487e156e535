#pragma once

#include <utility>

#include "client/app/helpers/LoadUI.h"
#include "core/generic/Enum.h"
#include "core/generic/Type.h"
#include "engine/objects/Scenes.h"

namespace game {

// When to look for one that is in the scenes already.
GAME_ENUM(SingletonFindOption, DontFind, FindOnce, FindAlways)
GAME_ENUM(SingletonCreateOption, DontCreate, CreateSimple, LoadTemplate)

// Finds or makes the one component of a class when somebody asks for it.
template <class T>
class Singleton {
public:
    // The template is for LoadTemplate.
    Singleton(SingletonFindOption find, SingletonCreateOption create, std::string resrcPath = {})
        : find_(find), create_(create), resrcPath_(std::move(resrcPath)) {}

    // None when it is neither there nor to be made.
    T* GetInstance() {
        const bool isFirst = std::exchange(first_, false);
        if (instance_) return instance_;
        const bool looksAgain = find_ == SingletonFindOption::FindAlways;
        if (looksAgain || (find_ == SingletonFindOption::FindOnce && isFirst)) instance_ = Scenes::find<T>();
        if (!instance_) instance_ = create();
        return instance_;
    }
    void SetInstance(T* instance) { instance_ = instance; }
    bool HasInstance() const { return instance_; }
    bool IsActive() const { return instance_ && instance_->object()->activeSelf(); }
    // Destroys it with its object, at once.
    void Clear() {
        if (instance_) instance_->object()->destroyNow();
    }

private:
    T* create() const {
        if (create_ == SingletonCreateOption::CreateSimple) {
            return SceneObject::create(typeOf<T>().name)->template add<T>();
        }
        if constexpr (requires { T::classType(); }) { // templates know the class
            if (create_ == SingletonCreateOption::LoadTemplate) return LoadUI<T>(resrcPath_);
        }
        return nullptr;
    }

    const SingletonFindOption find_;
    const SingletonCreateOption create_;
    const std::string resrcPath_;
    bool first_ = true;
    Ref<T> instance_;
};

} // namespace game
