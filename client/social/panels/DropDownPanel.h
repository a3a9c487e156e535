#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

// A list that drops down from a button of the main menu and follows it. The button is lit while it is open.
class DropDownPanel : public WidgetBase {
public:
    Ref<SceneObject> widgetPanel; // there while it is open
    Ref<Button> Btn_Close;

    void SetBtn(TabMenu& button); // whose clicks open and close it from now on
    void OpenOrClose() { Show(!isOpened()); }
    bool isOpened() const { return widgetPanel->activeSelf(); }

    bool isActive() const override { return isOpened(); }
    void Show(bool show) override;
    void onCreate() override;
    void onFrame() override;
    void onDisable() override;
    COMPONENT

protected:
    virtual void prepare() {} // it is about to open
    TabMenu* button() const { return btn_; }

private:
    void calcPosition();
    void setHeight(float height);

    Ref<TabMenu> btn_;
    float height_ = 0; // when it is open
};

} // namespace game
