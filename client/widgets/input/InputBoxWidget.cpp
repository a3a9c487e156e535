/*
 * Takes a pet's name from a text field and hands it to the callbacks that Show stored. The confirm
 * button leads to onConfirm, while the close button and the InnerPanel both lead to onCancel.
 * Either way ends with the object hidden.
 */
#include "client/widgets/input/InputBoxWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/widgets/IconManager.h"
#include "core/definitions/TextLength.h"
#include "engine/templates/Authored.h"
#include "records/team/pets/PetSchemaBase.h"

namespace game {

AUTHORED(InputBoxWidget, Component, petIcon, input, Btn_Confirm, Btn_Close)

void InputBoxWidget::onCreate() {
    input->limit = TextLength::PetName;
    listen(input->changed, [this](const std::string&) { GUIHelper::RemoveTagOfInput(input); });
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] { onConfirm(); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { onCancel(); });
    InnerPanel::on(this, [this] { onCancel(); });
}

void InputBoxWidget::Show(const PetSchemaBase& pet, std::function<void(const std::string&)> onConfirm,
                          std::function<void()> onCancel) {
    onConfirmCallback = std::move(onConfirm);
    onCancelCallback = std::move(onCancel);
    GUIHelper::setSprite(petIcon, IconManager::getIcon(IconManager::IconType::petType, pet.type));
    object()->setActive(true);
    // The widget is used again for other pets, so the name typed last must go.
    input->setText("");
}

void InputBoxWidget::onConfirm() {
    // An empty name calls nothing and leaves the box open.
    if (message().empty()) return;
    // The name is passed by reference to the field's text; a callback that keeps it needs a copy.
    if (onConfirmCallback) onConfirmCallback(message());
    Hide();
}
void InputBoxWidget::onCancel() {
    if (onCancelCallback) onCancelCallback();
    Hide();
}

} // namespace game
