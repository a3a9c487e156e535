#pragma once

#include <functional>

#include "client/ui/lists/IView.h"
#include "core/values/RaceType.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class ChrData;
struct TowerInfo;

// A tower among which the player chooses: who stands on it, and how strong he is.
class TowerBtnWidget : public Component, public IView<const TowerInfo*>, public IView<const ChrData*> {
public:
    Ref<SceneObject> on;      // while it is chosen or has somebody
    Ref<SceneObject> disable; // while it cannot be chosen
    Ref<Image> portrait;
    Ref<Label> tmp_NameTxt, tmp_Level;
    std::function<void(TowerBtnWidget&)> callback;
    RaceType race; // who stands on it

    void Set(const TowerInfo* const& info, bool force) override; // null for an empty tower
    void Set(const ChrData* const& chrData, bool force) override;
    void SetLevel(int32_t level);
    int32_t level() const { return level_; }
    const ChrData* chrData() const; // of its race, or null

    bool selected() const { return selected_; }
    void select(bool val);
    void SetSelected(bool val); // only how it looks
    void setEnabled(bool val);
    void OnClick();

    void onCreate() override;
    COMPONENT

private:
    int32_t level_ = 0;
    bool selected_ = false;
};

} // namespace game
