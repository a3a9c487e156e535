#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/characters/levels/GainExpInfo.h"
#include "data/items/ItemType.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "data/rewards/PointReward.h"
#include "data/rewards/SystemSupport.h"
#include "state/rewards/ContentOpen.h"
#include "sync/ISyncObject.h"

namespace game {

class ItemSchema;
class MaterialSchema;
class PetSchema;
class QuestScrollSchema;
class VehicleSchema;

// Everything that one event gives to a character: a result of a battle, a purchase, a mail.
class RewardInfo : public ISyncObjectNullable {
public:
    template <class T>
    using Rows = std::vector<std::shared_ptr<T>>;

    Maybe<GainExpInfo> exp = GainExpInfo();
    Maybe<PointReward> points = PointReward(); // without premium currency, which is in cashPurchaseds
    List<CashPurchaseInfo> cashPurchaseds = std::vector<CashPurchaseInfo>();
    Maybe<Rows<ItemSchema>> items = Rows<ItemSchema>();
    Maybe<Rows<MaterialSchema>> materials = Rows<MaterialSchema>();
    Maybe<Rows<QuestScrollSchema>> questScroll = Rows<QuestScrollSchema>();
    Maybe<Rows<VehicleSchema>> vehicles = Rows<VehicleSchema>();
    Maybe<Rows<PetSchema>> pets = Rows<PetSchema>();
    Maybe<ContentOpen> contentOpen = ContentOpen();
    List<ItemType> craftRecipes;
    List<SystemSupport> systemSupports = std::vector<SystemSupport>();
    JSON_MEMBERS(exp, points, cashPurchaseds, items, materials, questScroll, vehicles, pets, contentOpen,
                 craftRecipes, systemSupports)

    // The materials were drawn by chance, so each may need a place of its own in the bag. Does not travel.
    bool checkProbMaterials = false;

    void SetCrystalReward(Platform platform, int64_t crystal, Text storeId);
    // Adds all of another reward, null for none. Items, pets and vehicles are then in both.
    void Merge(const RewardInfo* reward);

    // A mail holds a reward in a short form: without ids, owners and empty parts, and equal plain items as a
    // stack. Taking it out of the mail gives all things ids of their own; more items than a reward can hold
    // stay a stack.
    void prepareToSendMail();
    void prepareToReceiveMail();
    void ConvertItemsIfAllItemIsSimple();

    std::string ToString() const { return "Reward"; }
    void sync(ISynchronizer& s) override;
};

} // namespace game
