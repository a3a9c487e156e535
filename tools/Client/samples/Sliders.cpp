/*
 * Sets up one slider for a number and another for a range of grades, and writes the chosen range
 * as a message.
 */
#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/sliders/RangeSlider.h"
#include "client/ui/windows/WindowManager.h"
#include "core/text/Format.h"
#include "data/items/GradeType.h"
#include "engine/templates/Authored.h"
#include "tools/Client/Sample.h"

namespace game {

// How many, and of which grades.
class CraftWindow : public WidgetWindow {
public:
    Ref<Label> message;
    Ref<OptionSlider> count;
    Ref<RangeSlider> grades;

    void onCreate() override {
        // The range comes first, so that 60 lies within it when it is set.
        count->setRange(1, 200);
        count->setValue(60);
        // Set before Init, so that a change which Init may report already reaches the message. The
        // arguments are ignored, as GetRange gives the grades themselves.
        grades->onValueChanged = [this](int32_t, int32_t) {
            const auto [from, to] = grades->GetRange<GradeType>();
            message->setText("Of the grades " + toText(from) + " to " + toText(to));
        };
        grades->Init(std::vector{GradeType::C, GradeType::B, GradeType::A, GradeType::S},
                     [](GradeType grade, SceneObject& marker) {
                         // A marker without a label stays as it is.
                         if (auto* label = marker.getInTree<Label>()) label->setText(toText(grade));
                     });
    }
    COMPONENT
};
AUTHORED(CraftWindow, WidgetWindow, message, count, grades)

static const Sample sample("Sliders", [] { WindowManager::open<CraftWindow>(true); });

} // namespace game
