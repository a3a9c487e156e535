#pragma once

#include <functional>
#include <memory>

#include "client/battle/presentation/pools/UITemplatePool.h"
#include "client/inventory/icons/ItemGradeWidget.h"
#include "client/ui/lists/IView.h"
#include "client/widgets/ExpiredAlertWidget.h"
#include "engine/ui/Slider.h"

namespace game {

class IRebuyable;
class PetSchema;
class VehicleSchema;

// A pet or vehicle that the player has, as a tile in a list. A tap hands it to the window. Its marks may be
// absent.
class CompanionBtn : public UIPooledObject {
public:
    Ref<Image> icon;
    Ref<ItemGradeWidget> grade;
    Ref<ExpiredAlertWidget> expiredAlert;
    Ref<SceneObject> riding;    // the player has it with him
    Ref<SceneObject> locked;    // by the player
    Ref<SceneObject> rebuyable; // it can still be exchanged for another draw
    // The window that knows it shows these.
    Ref<SceneObject> selected, news; // news: the player has not seen it before

    void SetSelected(bool on);
    void SetNews(bool on);

    void onCreate() override;
    COMPONENT

protected:
    // `kind` is its row, null for one that the tables lack: that looks blank.
    template <class Kind>
    void show(const IRebuyable& info, uint64_t inUse, const Kind* kind);
    virtual void OnClick() = 0;
};

class PetBtn : public CompanionBtn, public IView<std::shared_ptr<PetSchema>> {
public:
    // While it is out searching: the time that is left, or that it is back.
    Ref<SceneObject> searching, searchFinishMark;
    Ref<Label> tmp_searchingRemain;

    std::function<void(const std::shared_ptr<PetSchema>& pet)> callback; // may be absent

    // The same one again needs `force`.
    void Set(const std::shared_ptr<PetSchema>& pet, bool force) override;
    const std::shared_ptr<PetSchema>& info() const { return info_; } // null before

    void onFrame() override;
    COMPONENT

private:
    void OnClick() override;
    std::shared_ptr<PetSchema> info_;
};

class VehicleBtn : public CompanionBtn, public IView<std::shared_ptr<VehicleSchema>> {
public:
    Ref<Slider> fatigueGauge; // how much strength it has left
    Ref<Label> tmp_fatigueLabel;

    std::function<void(const std::shared_ptr<VehicleSchema>& vehicle)> callback; // may be absent

    void Set(const std::shared_ptr<VehicleSchema>& vehicle, bool force) override;
    const std::shared_ptr<VehicleSchema>& info() const { return info_; }

    void onFrame() override { refreshFatigue(); }
    COMPONENT

private:
    void refreshFatigue();
    void OnClick() override;
    std::shared_ptr<VehicleSchema> info_;
};

} // namespace game
