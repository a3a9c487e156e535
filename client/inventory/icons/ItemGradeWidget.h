#pragma once

#include <functional>

#include "client/ui/tabs/TabMarks.h"
#include "data/items/GradeType.h"
#include "engine/ui/Graphic.h"

namespace game {

// The grade of a thing as a picture: "S" on purple. It may be a button that tells its grade.
class ItemGradeWidget : public IGradeMark {
public:
    Ref<Image> img;
    Ref<SceneObject> selected; // may be absent
    bool setNativeSize = true; // the picture gets its own size
    bool named = true;         // where nobody has drawn a picture: its letters stand on its colour

    // The same grade again does nothing, also for the other kind of picture. Grades above P have none.
    void Set(GradeType grade, bool useHighQualityIcon) override;
    GradeType Grade() const override { return grade_; } // None at first
    void ClearGrade() { grade_ = GradeType::None; }     // the next Set draws anew
    void SetCallback(std::function<void(GradeType)> callback);

    void OnClick();
    COMPONENT

private:
    GradeType grade_ = GradeType::None;
    std::function<void(GradeType)> callback_;
    bool isButton_ = false;
};

} // namespace game
