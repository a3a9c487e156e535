#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace game {

enum class GradeType : int32_t;

// What a tab may carry beside its text, as far as tabs know it.

// A badge that tells of something new.
class INotifierWidget : public Component {
public:
    // It keeps up with its subject from now on, also before it was ever shown. Again, it does nothing.
    virtual void Register() = 0;
    COMPONENT
};

// A picture that goes with the tab's text.
class IImageMark : public Component {
public:
    virtual void OnApply(const std::string& text) = 0;
    COMPONENT
};

// The picture of a grade.
class IGradeMark : public Component {
public:
    virtual GradeType Grade() const = 0;
    virtual void Set(GradeType grade, bool useHighQualityIcon) = 0;
    COMPONENT
};

} // namespace game
