#pragma once

#include "client/news/GetItemInfo.h"
#include "client/widgets/popups/IGetItemInfo.h"
#include "core/assets/AssetPath.h"

namespace game {

// A thing that now belongs to the character.
class GotThing : public IGetItemInfo {
public:
    explicit GotThing(GetItemInfo got) : got(std::move(got)) {}
    const GetItemInfo got;

    bool ExistCheck() const; // it still belongs to it
    bool CheckIsSameSlot(const GotThing& other) const;
    bool IsBetterThanItem(const GotThing& other) const; // and the character may wear it

    bool checkEquipNow() const override;
    void setTo(ItemIconWidget& icon, Label& label, bool nameonly) const override;
    // Has the character use it at once. What waits in the temporary bag he cannot use: a toast tells that.
    void equipNow(TeamInfo& teamInfo) override;

private:
    uint64_t uid() const;
};

// What work or a quest has brought: a picture and a message.
class GetHarvestResultInfo : public IGetItemInfo {
public:
    GetHarvestResultInfo(TexturePath path, std::string msg) : path(std::move(path)), msg(std::move(msg)) {}
    const TexturePath path;
    const std::string msg;

    bool checkEquipNow() const override { return false; }
    void setTo(ItemIconWidget& icon, Label& label, bool nameonly) const override;
    void equipNow(TeamInfo&) override {}
};

} // namespace game
