#pragma once

#include <functional>
#include <string>

#include "client/news/IngamePushManager.h"
#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// A notice: one of the list, or the banner that pops up with a new one.
class IngamePushItem : public TimedPopUp {
public:
    using PushData = IngamePushManager::PushData;
    using Callback = std::function<void(const std::string& id, bool justClose)>; // or else it shall be opened

    Ref<Image> icon;
    Ref<Label> desc;
    Ref<Button> btn_close;

    void Set(const PushData& data, Callback callback);
    void SetInstant(const PushData& data, Callback callback); // it pops up
    void setStartDisable();                                   // one of the list fades away

    void onCreate() override;
    COMPONENT

private:
    void answer(bool justClose);

    std::string id_;
    Callback callback_;
    bool isInstant_ = false;
};

} // namespace game
