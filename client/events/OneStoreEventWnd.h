#pragma once

#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// A promotion of a partner's store: the player gets a code, which he enters on its page.
class OneStoreEventWnd : public Component {
public:
    Ref<Label> pin;
    Ref<Button> Btn_Apply; // opens the page

    void Show(); // when the server has given the code

    void onCreate() override;
    COMPONENT

private:
    std::string url_;
};

} // namespace game
