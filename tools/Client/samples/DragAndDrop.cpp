/*
 * Makes a button draggable and lets each pocket report what is dropped on it. onCreate does all
 * the wiring; after that the callbacks of the pockets change the message.
 */
#include "client/ui/drag/DragHandler.h"
#include "client/ui/drag/DropSlot.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tools/Client/Sample.h"

namespace game {

// Hold the potion until it comes along, and drop it on a pocket.
class PocketsWindow : public WidgetWindow {
public:
    Ref<Label> message;
    Ref<Button> Btn_Potion;
    std::vector<Ref<DropSlot>> pockets;

    void onCreate() override {
        message->setText("Hold the potion, then carry it to a pocket");
        Btn_Potion->object()->need<DragHandler>().Init(nullptr, object()->get<Rect>(), 0.3f, 1,
                                                       [](SceneObject&) { return 1; });
        for (std::size_t i = 0; i < pockets.size(); ++i) {
            // The index is captured by value, since the loop is over when something is dropped.
            // Index 0 reads as "pocket 1".
            pockets[i]->callback = [this, i](int32_t) {
                message->setText("It is in pocket " + std::to_string(i + 1));
            };
        }
    }
    COMPONENT
};
// onCreate goes by pockets.size(), so its loop does not depend on the 3.
AUTHORED(PocketsWindow, WidgetWindow, message, Btn_Potion, several(3, pockets))

static const Sample sample("Drag and drop", [] { WindowManager::open<PocketsWindow>(true); });

} // namespace game
