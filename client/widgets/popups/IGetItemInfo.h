#pragma once

namespace game {

class ItemIconWidget;
class Label;
class TeamInfo;

// Something that the character got, as popups show it: a thing of his own, or what a harvest has brought.
class IGetItemInfo {
public:
    virtual ~IGetItemInfo() = default;
    virtual bool checkEquipNow() const = 0; // it is better than what he uses, and he may use it
    // Shows the thing's icon and name. With nameonly the name is the whole text, else it fills the place in
    // it.
    virtual void setTo(ItemIconWidget& icon, Label& label, bool nameonly) const = 0;
    virtual void equipNow(TeamInfo& teamInfo) = 0; // asks the server
};

} // namespace game
