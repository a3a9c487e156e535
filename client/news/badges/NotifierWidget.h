#pragma once

#include <cstdint>
#include <vector>

#include "client/news/NotifierManager.h"
#include "client/ui/tabs/TabMarks.h"
#include "data/quests/ContentType.h"
#include "engine/ui/Label.h"

namespace game {

// A badge: it is there while something waits for the player behind the button, tab or row that it lies on.
//
//     news: @Ui/Widgets/News
//       types Mail
class NotifierWidget : public INotifierWidget {
public:
    std::vector<NotifyType> types;           // the first one with anything gives the number
    ContentType content = ContentType::None; // nothing waits while the character may not go there
    Ref<SceneObject> notifyIcon;             // without one its own object comes and goes
    Ref<Label> tmp_countLabel;               // may be absent

    // How much waits now. What counts for itself overrides this.
    virtual int32_t Check() { return NotifierManager::check(types); }
    int32_t count(); // the same, if the way there is open
    // The other badge is drawn anew whenever this one may have to be.
    virtual void DoRegister(NotifierWidget& other);

    virtual void Invalidate();
    virtual void SetOff(); // the player has seen it, whatever is counted

    void Register() override;
    void onStart() override { Register(); }
    void onEnable() override;
    COMPONENT

protected:
    bool registered() const { return registered_; }

private:
    bool registered_ = false;
};

// A badge on what opens a menu: the sum of all badges in there.
class MenuNotifierWidget : public NotifierWidget {
public:
    Ref<SceneObject> childParent; // the menu, which may be hidden. Without one its own object

    int32_t Check() override;
    void Register() override;
    void onEnable() override; // and each minute, since some badges go by the time alone
    COMPONENT

private:
    const std::vector<Ref<NotifierWidget>>& childs();
    Routine refreshEachMinute();

    std::vector<Ref<NotifierWidget>> childs_; // none before they were asked for
};

} // namespace game
