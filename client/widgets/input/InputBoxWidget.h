/*
 * Declares a box that shows a pet's icon, takes a name and reports the answer through one of two
 * callbacks.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextInput.h"

namespace game {

class PetSchemaBase;

// Asks for the new name of a pet.
class InputBoxWidget : public Component {
public:
    Ref<Image> petIcon;
    Ref<TextInput> input;
    Ref<Button> Btn_Confirm, Btn_Close;

    // Either callback may be absent.
    void Show(const PetSchemaBase& pet, std::function<void(const std::string& name)> onConfirm,
              std::function<void()> onCancel);
    // Calls neither callback, so a caller that hides the box itself gets no answer.
    void Hide() { object()->setActive(false); }
    const std::string& message() const { return input->text(); }

    void onCreate() override;
    COMPONENT

private:
    void onConfirm();
    void onCancel();

    // Both are replaced by each Show and stay stored after Hide.
    std::function<void(const std::string&)> onConfirmCallback;
    std::function<void()> onCancelCallback;
};

} // namespace game
