/*
 * Until the hero is in a field, each frame looks for the first usable button by its name in the
 * scene and clicks it. Before the click a look is chosen and a name is written, where the scene
 * has places for them. An error text or a state in which he is playing ends the frame before
 * anything is pressed.
 */
#include "tools/Client/Guest.h"

#include <random>

#include "client/login/characters/CreatePreviewWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/messages/LoginMessageWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/TestSelectWindow.h"
#include "core/text/Format.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/TextInput.h"

namespace game {

bool Guest::isPlaying() const {
    // The tutorial dungeon does not count as playing, so buttons are still pressed there.
    return CurrentBattle::hero() && CurrentBattle::getBattleType() != BattleType::TutorialDungeon;
}

std::string Guest::error() const {
    if (!isPlaying() && Scenes::find<TestSelectWindow>())
        return "Nobody is here to choose a server. --field needs a guest who has played there: start once "
               "without it";
    if (const auto* const message = Scenes::find<LoginMessageWindow>()) return message->msgText->text;
    const auto* const message = MessageWindow::GetMessageWindow();
    // A message with an active Btn_Yes is a question and gives no error, so onFrame goes on and
    // nextButton can find that button.
    const bool asks = message && message->Btn_Yes->object()->active(); // he agrees
    return message && !asks ? message->msgText->text : "";
}

// What he presses next; none while he has to wait. He knows the first lessons.
static ButtonHandler* nextButton() {
    // The order is a priority: if Btn_Confirm and Btn_Skip can both be pressed, Btn_Confirm is
    // taken.
    constexpr const char* way[] = {"Btn_SelectLogin", "Btn_PlatformGuest", "Btn_SelectGameServer",
                                   "Btn_Confirm",     "Btn_ShowNamePopup", "Btn_Yes",
                                   "Btn_Skip"};
    for (const char* const name : way) {
        const SceneObject* const object = Scenes::findObject(name);
        auto* const button = object ? object->get<ButtonHandler>() : nullptr;
        if (button && button->interactable()) return button;
    }
    return nullptr;
}

// The first one that is offered.
static void chooseLook() {
    auto* const looks = Scenes::find<CreatePreviewWidget>();
    // The grid must have an entry before its first one is taken, and a look that is already
    // selected is left as it is.
    if (looks && looks->Selecteds().empty() && !looks->IsEmpty()) {
        looks->previewGrid->Objs()[0]->get<ButtonHandler>()->onClick();
    }
}

// Another one each time: somebody has the last.
void Guest::writeName() {
    auto* const name = Scenes::find<TextInput>();
    if (name) name->setText(names_++ == 0 ? "Hunter" : "Hunter" + toText(std::random_device()() % 1'000'000));
}

void Guest::onFrame() {
    if (isPlaying() || !error().empty()) return;
    chooseLook();
    ButtonHandler* const button = nextButton();
    if (!button) return;
    // Written only when a press follows, so frames of waiting use up no names.
    writeName();
    button->onClick();
}

} // namespace game
