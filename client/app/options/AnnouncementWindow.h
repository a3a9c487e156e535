#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// One message from the operators, and what follows once it was read. It goes with its object.
class AnnouncementWindow : public Component {
public:
    using AnnouncementWindowCallback = std::function<void()>;

    Ref<Label> tmp_labelTitle, tmp_labelMsg; // the title is that of the template
    Ref<Button> Btn_Close;

    static AnnouncementWindow* instance() { return _instance; } // the open one, or none

    void ShowWindow(const std::string& msg, AnnouncementWindowCallback cb = {});
    void Close();

    void onCreate() override;
    COMPONENT

private:
    AnnouncementWindowCallback resultCallback;
    inline static Ref<AnnouncementWindow> _instance;
};

} // namespace game
