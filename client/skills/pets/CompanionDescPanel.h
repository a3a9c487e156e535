#pragma once

#include <memory>

#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/windows/Parts.h"

namespace game {

// The parts of what is told of a chosen pet or vehicle, and done with it.
class CompanionDescPanelBase : public WidgetBase {
public:
    Ref<Button> Btn_Equip, Btn_Unequip; // the hero takes it along, or leaves it: one of them is there
    Ref<Button> Btn_Rebuy;              // for another draw
    Ref<TabMenu> Tab_lock;              // may be absent
    Ref<Button> Btn_detail, Btn_close;  // of the details
    Ref<SceneObject> detailPanel;

    void OnShowDetail(); // or hides them
    COMPONENT
};

// Row is PetSchema or VehicleSchema.
template <class Row>
class CompanionDescPanel : public CompanionDescPanelBase {
public:
    virtual void Set(const std::shared_ptr<Row>& companion);             // one that the player has
    const std::shared_ptr<Row>& companion() const { return companion_; } // null before

    void OnEquip();
    void OnUnequip();
    void OnRebuy();
    // Asks the server for that state of its lock.
    void ReqLock(const Row& companion, bool islocked);

    void DoInvalidate() override;
    void onCreate() override;

protected:
    virtual ButtonHandler::Checkers equipCheckers() const { return {}; }

private:
    bool isUsed() const;
    void showRebuy();

    std::shared_ptr<Row> companion_;
};

} // namespace game
