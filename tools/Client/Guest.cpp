#include "tools/Client/Guest.h"

#include <vector>

#include "client/battle/view/WorldProxy.h"
#include "client/login/characters/SelectWindow.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/messages/LoginMessageWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/TextInput.h"

namespace game {

bool Guest::isPlaying() const {
    return WorldProxy::heroMonster() != nullptr;
}

std::string Guest::error() const {
    if (const auto* const message = Scenes::find<LoginMessageWindow>()) return message->msgText->text;
    const auto* const message = MessageWindow::GetMessageWindow();
    return message ? message->msgText->text : "";
}

// What he presses next; none while he has to wait.
static ButtonHandler* nextButton() {
    std::vector<SceneObject*> way;
    for (const char* const name :
         {"Btn_SelectLogin", "Btn_PlatformGuest", "Btn_SelectGameServer", "Btn_Confirm"}) {
        way.push_back(Scenes::findObject(name));
    }
    if (auto* const character = Scenes::find<SelectChrSlot>()) way.push_back(character->object());
    for (const SceneObject* const each : way) {
        auto* const button = each ? each->get<ButtonHandler>() : nullptr;
        if (button && button->interactable()) return button;
    }
    return nullptr;
}

void Guest::onFrame() {
    if (isPlaying() || !error().empty()) return;
    auto* const name = Scenes::find<TextInput>();
    if (name && name->text().empty()) name->setText("Hunter");
    if (ButtonHandler* const button = nextButton()) button->onClick();
}

} // namespace game
