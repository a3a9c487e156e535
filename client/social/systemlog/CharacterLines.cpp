// What has happened to the player's character.
#include "client/hud/MainUI.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/news/LocalSystemMsgs.h"
#include "client/news/SystemMsgBuilder.h"
#include "client/social/systemlog/LogTexts.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ways.h"
#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {
namespace {

using namespace LogTexts;

// Shows the icon, or a plain sign where there is no picture for it.
bool showIcon(Image* image, const Maybe<std::pair<TexturePath, TexturePath>>& icon) {
    // The image is set in either case; the result only tells whether there was an icon for it.
    GUIHelper::setSprite(image, icon);
    return icon.present();
}
template <class Data> // of a pet or vehicle
void showIcon(Image* image, const Data* data) {
    // A null entry gives an empty path, which replaces whatever the image showed before. Nothing
    // is returned, so pets and vehicles each decide for themselves whether an icon counts as
    // present.
    GUIHelper::setSprite(image, data ? data->icon : TexturePath());
}

class EnterBattleStateLogBuilder : public SystemMsgBuiderT<LocalEnterBattleStateLog> {
    std::string DoBuildString(const LocalEnterBattleStateLog& msg) const override {
        return line(msg.type(), {FieldDescTool::buildFieldName(msg.fieldId)});
    }
};

class GetExpLogBuilder : public SystemMsgBuiderT<LocalGetExpLog> {
    std::string DoBuildString(const LocalGetExpLog& msg) const override {
        const GainExpInfo& gain = msg.expGain;
        // A rate of exactly 1 gets the plain line. Any other rate, above 1 as well as below, adds
        // "_percent" to the key and passes the rate as {1}: with 0.5 the text gets the gain and
        // the percentage for one half.
        if (gain.expRate == 1) return line(msg.type(), {gain.gainExp});
        return line(std::string(msg.type()) + "_percent",
                    {gain.gainExp, GUIHelper::buildPercent(gain.expRate, 0, true)});
    }
    void DoClick(const LocalGetExpLog& msg) const override { // why it was so little
        // The two tests are separate on purpose of the zero case: 0.5 shows "exp.lowgain" alone, 0
        // shows it and then "exp.nogain", and 1 or more shows nothing.
        if (msg.expGain.expRate < 1) Toast::ShowMsg(Toast::Key("exp.lowgain"));
        if (msg.expGain.expRate == 0) Toast::ShowMsg(Toast::Key("exp.nogain"));
    }
};

class GetItemLogBuilder : public SystemMsgBuiderT<LocalGetItemLog> {
    std::string DoBuildString(const LocalGetItemLog& msg) const override {
        // The message must hold an item: it is dereferenced here, and in the click and the icon as
        // well. Only the item's data may be null.
        return line(msg.type(), {ItemDescTool::BuildNameWithStrengthen(*msg.item)});
    }
    void DoClick(const LocalGetItemLog& msg) const override {
        // An item without data counts as no costume and leads to the CharacterWindow.
        const bool isCostume = msg.item->data() && msg.item->data()->isCostume();
        leadTo({isCostume ? "CostumeWindow" : "CharacterWindow"});
    }
    bool DoSetImage(const LocalGetItemLog& msg, Image* image) const override {
        return showIcon(image, ItemDescTool::getIcon(msg.item->data()));
    }
};

class GetMaterialLogBuilder : public SystemMsgBuiderT<LocalGetMaterialLog> {
    std::string DoBuildString(const LocalGetMaterialLog& msg) const override {
        // The name is {0} and the amount {1}. As with items, mat itself must not be null.
        return line(msg.type(), {ItemDescTool::BuildName(msg.mat->type(), true), msg.mat->num});
    }
    void DoClick(const LocalGetMaterialLog&) const override { leadTo({"CharacterWindow"}); }
    bool DoSetImage(const LocalGetMaterialLog& msg, Image* image) const override {
        return showIcon(image, ItemDescTool::getIcon(msg.mat->data()));
    }
};

// The grade of a pet or vehicle; empty for none.
template <class Data>
std::string gradeOf(const Data* data) {
    return data ? toText(data->grade) : "";
}

class GetPetLogBuilder : public SystemMsgBuiderT<LocalGetPetLog> {
    std::string DoBuildString(const LocalGetPetLog& msg) const override {
        return line(msg.type(), {gradeOf(msg.Pet->data()), PetDescTool::buildName(msg.Pet->type.get())});
    }
    void DoClick(const LocalGetPetLog&) const override { leadTo({"PetWindow"}); }
    bool DoSetImage(const LocalGetPetLog& msg, Image* image) const override {
        showIcon(image, msg.Pet->data());
        // The pointer turns into a bool: a pet that the tables lack reports no icon, unlike a
        // vehicle, which reports one in any case.
        return msg.Pet->data();
    }
};

class GetVehicleLogBuilder : public SystemMsgBuiderT<LocalGetVehicleLog> {
    std::string DoBuildString(const LocalGetVehicleLog& msg) const override {
        return line(msg.type(),
                    {gradeOf(msg.Vehicle->data()), VehicleDescTool::buildName(msg.Vehicle->type.get())});
    }
    void DoClick(const LocalGetVehicleLog&) const override { leadTo({"VehicleWindow"}); }
    bool DoSetImage(const LocalGetVehicleLog& msg, Image* image) const override {
        showIcon(image, msg.Vehicle->data());
        return true; // an empty frame for one that the tables lack
    }
};

class GetPvpLogBuilder : public SystemMsgBuiderT<LocalPvpLog> {
    static bool hasKilled(const LocalPvpLog& msg) { // the player, not the other one
        // The killer's team is compared with the one of this session. A null killer gives false,
        // so such a fight is told as the player's own defeat.
        return msg.killer && msg.killer->teamId == Session::teamId();
    }
    std::string DoBuildString(const LocalPvpLog& msg) const override {
        const std::string type = msg.type();
        // In both texts {0} is the killer and {1} the victim; only the link changes sides. The
        // player's own name stays plain and the opponent's can be tapped: a win passes name and
        // link, a defeat link and name.
        if (hasKilled(msg)) return line(type + "_Kill", {nameOf(msg.killer), linkTo(msg.victim)});
        return line(type + "_Die", {linkTo(msg.killer), nameOf(msg.victim)});
    }
    // Shows where the other player of the fight is now.
    void DoClick(const LocalPvpLog& msg) const override {
        if (!ContentLocks::get().isLock(ContentLockType::ShowPlayerLocationOnPKLog, false)) return;
        if (!msg.killer || !msg.victim) return;
        // Both cards have been tested before this, since a false hasKilled may also mean that
        // there is no killer, and the chosen card is dereferenced below.
        const auto& other = hasKilled(msg) ? msg.victim : msg.killer;
        AvatarManager::UpdateAvatar(other);
        if (MainUI::instance) MainUI::instance->showPlayerLocation(other->teamId);
    }
    bool DoSetImage(const LocalPvpLog&, Image* image) const override {
        // Victory and defeat share this icon. SystemLogItem::Set switches its own frame off for
        // this message type, so a new type with a framed icon needs the same there.
        GUIHelper::setSprite(image, TexturePath("Images/main_default/icon_pk_on.png"));
        return true;
    }
};

// As with the announcements, these objects work through their construction alone. The unnamed
// namespace lets getItem exist here and in AnnouncementLines.cpp without a clash.
const EnterBattleStateLogBuilder enterBattleState;
const GetExpLogBuilder getExp;
const GetItemLogBuilder getItem;
const GetMaterialLogBuilder getMaterial;
const GetPetLogBuilder getPet;
const GetVehicleLogBuilder getVehicle;
const GetPvpLogBuilder pvp;

} // namespace
} // namespace game
