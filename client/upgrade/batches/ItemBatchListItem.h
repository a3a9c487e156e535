#pragma once

#include <functional>
#include <memory>

#include "client/inventory/icons/ItemIconWidget.h"

namespace game {

// An item among several that are made better together, with what happens to it laid over.
class ItemBatchListItem : public Component {
public:
    Ref<ItemIconWidget> icon;
    Ref<SceneObject> successEff;
    Ref<SceneObject> tryEff; // until it is known how it went; may be absent

    // Ends what was to come for the one before.
    void Set(const std::shared_ptr<ItemSchema>& item);
    void PlayEffect() { play(successEff); }
    void showTry(bool on) { on ? play(tryEff) : ClearEffect(); }

    void onDisable() override { ClearEffect(); }
    COMPONENT

protected:
    virtual void ClearEffect();
    void play(SceneObject* effect); // from its beginning, and no other one
    void later(float seconds, std::function<void()> step);
    bool isWaiting() const { return static_cast<bool>(step_); } // for that

private:
    Running step_;
};

} // namespace game
