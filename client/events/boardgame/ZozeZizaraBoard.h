#pragma once

#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"

namespace game {

class MailRewardItem;

// A space of a board.
class ZozeZizaraSpace : public Component {
public:
    Ref<SceneObject> flag;    // the piece has rested here in this lap
    Ref<ItemIconWidget> icon; // what lies here

    void SetFlag(bool on);
    void SetIcon(const MailRewardItem* reward); // null for none
    Routine PlayFlagAnimation();                // it is planted
    COMPONENT
};

// The spaces of a board game are its children, in the order in which the piece goes.
class ZozeZizaraBoard : public Component {
public:
    std::vector<Ref<ZozeZizaraSpace>> boardSpaceList;

    void onCreate() override;
    COMPONENT

private:
    static void ReOrderBoardSpaces(const std::vector<Ref<ZozeZizaraSpace>>& spaces);
};

} // namespace game
