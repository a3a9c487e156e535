#pragma once

#include "client/ui/display/Progress.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"

namespace game {

class JobData;

// A job in detail, with what its next level would cost.
class JobDescWidget : public WidgetBase {
public:
    Ref<Label> tmp_name, tmp_desc, tmp_level, tmp_priceCoin, tmp_pricePoint;
    Ref<Image> icon;
    Ref<Button> Btn_LevelUp; // does nothing: jobs grow by work alone
    Ref<Progress> levelGauge;

    void Set(const JobData* job);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    const JobData* data_ = nullptr;
};

} // namespace game
