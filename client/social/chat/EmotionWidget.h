#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class EmotionData;

// The emotions to choose from, animations and pictures. Their lists open with its tabs, and close with a
// second click.
class EmotionWidget : public WidgetBase {
public:
    using Callback = std::function<void(const EmotionData& emotion)>;

    Ref<TabMenu> Tab_Ani, Tab_Emoticon;
    Ref<Image> BgImage; // behind the list, with which it is shown
    Ref<SmartGrid> grid;

    // A rider has got off when it is called for an animation.
    void init(Callback onPicked);
    void Hide(); // the list, not the tabs
    bool isOpen() const { return menu_.selected(); }

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnTabChanged(TabMenu& tab);
    void fill();
    const std::vector<const EmotionData*>& datas() const;

    TabMenuGroup menu_;
    Ref<TabMenu> selected_; // until the next click
    Callback callback_;
};

// An emoticon of EmotionWidget, or an empty place.
class EmotionBtn : public Component {
public:
    Ref<Image> bg, icon;

    void Set(const EmotionData* emotion, const EmotionWidget::Callback& callback);
    COMPONENT
};

} // namespace game
