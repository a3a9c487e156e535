#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;
class ModelViewer;
class MonsterInfo;

// One side of a duel.
class ArenaVSWidget : public Component {
public:
    Ref<ModelViewer> modelViewer;
    Ref<AvatarWidget> avatar;

    void Set(uint64_t teamId, const MonsterInfo* monster); // null for nobody yet
    COMPONENT
};

// Who will fight whom, until the duel begins. Opened with its ArenaBattleParam, or none.
class ArenaVSWindow : public WidgetWindow {
public:
    Ref<ArenaVSWidget> vs_me, vs_other;

    ArenaVSWindow();
    void DoInvalidate() override;
    COMPONENT
};

class ShowDownSingleVSWidget : public Component {
public:
    Ref<AvatarWidget> avatar;
    COMPONENT
};

// All who will fight each other. Opened with the ShowDownSingleBattleParam, or none.
class ShowDownSingleVSWindow : public WidgetWindow {
public:
    Ref<SmartGrid> slots;

    ShowDownSingleVSWindow();
    void DoInvalidate() override;
    void onFrame() override;
    COMPONENT

private:
    std::size_t shown_ = 0; // players who had come by then
};

} // namespace game
