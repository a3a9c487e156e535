/*
 * Tells a story from the village to the last field, with a hero whose state carries over from one
 * part to the next. play sets the order: skills, gifts and purchases first, then a Fight for each
 * field, and after each one won, quests, collections and stones. Deaths in a fight reach the
 * quests and achievements through onKill. All parts change the same hero_ and report through say_,
 * and chance comes from the seed.
 */
#include "tools/Battle/Adventure.h"

#include "core/generic/EnumUtil.h"
#include "core/ids/Uid.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/events/AttendanceTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/models/EquipInfo.h"
#include "data/items/options/ItemOptionListTable.h"
#include "data/items/sets/ItemSetBuffTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "data/skills/SkillTable.h"
#include "data/store/StoreTable.h"
#include "records/cash/InappPurchaseMgr.h"
#include "records/cash/UserPurchaseInfo.h"
#include "records/mail/MailRewardItem.h"
#include "records/mail/MailSchema.h"
#include "records/team/TeamGenerator.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamRows.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/StoreRewardInfoCreator.h"
#include "state/skills/SkillLearning.h"
#include "tools/Battle/Fight.h"
#include "tools/Battle/Loot.h"
#include "tools/Battle/Reporter.h"

namespace game {

namespace {

constexpr uint64_t heroId = 1, allyId = 2, petId = 3, vehicleId = 4;
constexpr int32_t beginnersLevel = 5;
constexpr uint8_t goodGear = 5;
constexpr uint32_t today = 1'577'880'000; // as a USec, in the year of the battles

// Works on the rows before a TeamInfo is made of them, so jewels and strengthening are there from
// the start.
TeamRows newCharacter(uint64_t id, const char* name, const RaceType& race) {
    TeamRows rows = rowsOf(TeamGenerator::generateInitialTeam(id, name, race, beginnersLevel));
    for (const char* const jewel : {"CopperRing", "CopperNecklace", "CopperEarring", "HuntersBelt"}) {
        const auto type = EnumUtil<ItemType>::Parse(jewel, false);
        rows.items.push_back(std::make_shared<ItemSchema>(Uid::genUnique(), id));
        rows.items.back()->type = static_cast<int32_t>(type);
        // The slot comes from the item's own data, so each jewel is worn where it belongs and not
        // merely carried.
        rows.items.back()->equipedSlot = static_cast<int32_t>(Data::GetItemData(type)->slot);
    }
    // Covers the generated items as well as the jewels, so that all that is worn has the same
    // level, which getReady then looks up as a set.
    for (const auto& item : rows.items) item->strengthen = goodGear;
    return rows;
}

// Learns all that the character can learn now, each in the next skill slot.
void learnSkills(TeamInfo& team, const Say& say) {
    std::string names;
    int32_t slot = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx);
    // A single pass in the table's order: a skill that only becomes possible through a later one
    // stays unlearned. Skills known already are not learned again, but get a slot too. Those
    // passed over use up no slot, so the slots have no gaps.
    for (const SkillData* const skill : Data::SkillTable()->GetSkills(team.raceType())) {
        const bool known = team.getSkillLevel(skill->skillType) > 0;
        if (!known && !SkillLearning::isPossible(team, skill->skillType)) continue;
        if (!known) SkillLearning::learn(team, skill->skillType);
        team.addShortcutSlot(ShortcutSlotIdx{slot++}, skill->skillType, true);
        names += " " + Reporter::nameOf(*skill);
    }
    say(format("{0} has learned", team.Name().get()) + names);
}

} // namespace

Adventure::Adventure(const RaceType& race, int32_t seed, Say say)
    : seed_(seed),
      say_(std::move(say)),
      hero_(newCharacter(heroId, "Hero", race)),
      ally_(newCharacter(allyId, "Ally", Data::ChrTable()->heroDatas.at(0))),
      quests_(hero_, say_),
      achievements_(hero_, say_) {
    // Done after the teams are built, so that whatever their making may draw does not shift the
    // numbers of the story.
    MersenneTwister::instance.Initialize(seed);
}

bool Adventure::play(const std::vector<std::string>& fields) {
    learnSkills(hero_, say_);
    learnSkills(ally_, say_);
    openCalendar();
    quests_.visited("Village.Blacksmith");
    buyPotions();
    getReady();
    for (const std::string& field : fields) {
        // The first defeat ends the story; later fields are not entered. An empty list of fields
        // counts as won.
        if (!fight(field)) return false;
        // Comes after the fight, when its kills have been counted for the quests.
        for (const char* const each : {"Village.Blacksmith", "Village.Farmer"}) quests_.visited(each);
        completeCollections();
        completeStones();
    }
    return true;
}

// --- In the village ---

void Adventure::openCalendar() {
    const auto gift = Data::AttendanceTable()->Get(7)->GetDayInfo(1)->ConvertMailRewardItem();
    say_("The calendar's first day");
    Loot::give(hero_, MailSchema::exConvertToRewardInfo(*gift, heroId).get(), say_);
}

// Buys as many potions as the character may on one day, if there are any: who makes a game of his own tries
// his fields with this.
void Adventure::buyPotions() {
    const StoreData* const found = Data::StoreTable()->Get("DailyPotion");
    if (!found) return;
    const StoreData& offer = *found;
    // Starts empty and is dropped at the end, so only what this call buys counts for the account.
    UserPurchaseInfo account;
    // Each round buys one. UpdateRestrict notes the purchase in the hero and the account, which
    // this condition reads again; without that note only a lack of money would end the loop. The
    // time is fixed, so no new day begins in between.
    while (StoreTable::CheckRestrict(offer, hero_, account, {}, true, today)) {
        // Leaves without the closing line, which would be untrue: the offer is not used up, the
        // hero just cannot pay for another.
        if (offer.priceInfo.Check(hero_) < 1) return;
        hero_.reducePoint(offer.priceInfo.paymentType, offer.priceInfo.price);
        StoreTable::UpdateRestrict(offer, 1, today, hero_, account, {}, {});
        say_(format("{0} buys the {1} for {2} {3}", hero_.Name().get(), offer.id, offer.priceInfo.price,
                    offer.priceInfo.paymentType));
        Loot::give(hero_, StoreRewardInfoCreator::Create(hero_, offer, 1, Platform::Character).get(), say_);
    }
    say_(format("There is no more {0} today", offer.id));
}

void Adventure::getReady() {
    const auto& worn = *hero_.inventory.equips;
    const auto set = Data::ItemSetBuffTable()->FindSetBuff(*hero_.chrData(), worn);
    say_(format("All that {0} wears is at +{1}: ", hero_.Name().get(), set.strengthen) +
         Reporter::describe(set.strengthenBuff->buffs));

    // A reference to the hero's own item, so the option added below stays on it for the fights.
    // There has to be a weapon in the slot, as the result is used without a test.
    ItemSchema& weapon = *hero_.inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    const std::string name = weapon.data()->strId.get();
    say_(format("The {0} in its hand is the model {1}", name,
                (*weapon.data()->getEquip(hero_.raceType()))[0].resrcPath.path()));
    const ItemOptionListData& option = *Data::ItemOptionListTable()->Get(2);
    weapon.addOption(option.id);
    say_(format("A {0} gives the {1} an option: ", option.itemId, name) +
         Reporter::describe({{option.abilType, option.value}}));

    hero_.addPet(std::make_shared<PetSchema>(petId, heroId, "Owl"));
    // The choice is kept as an id, by which getSelectedPet finds the pet below, so it must be the
    // id of one that was added.
    hero_.team.selectedPetId = petId;
    for (TeamInfo* const team : {&hero_, &ally_}) {
        // Both ponies have the same id, but each lies in the team of its owner.
        team->addVehicle(std::make_shared<VehicleSchema>(vehicleId, team->Id(), "Pony"));
        team->team.selectedVehicleId = vehicleId;
    }
    // Empty holders that collect the buffs for the two lines printed below. They are dropped
    // afterwards, and the hero is not changed by them.
    MonsterInfo ofPet, ofVehicle;
    PetTable::ApplyStaticBuffs(ofPet, hero_.getSelectedPet().get());
    VehicleTable::ApplyStaticBuffs(ofVehicle, hero_.getSelectedVehicle().get());
    say_("An Owl comes along: " + Reporter::describe(ofPet.staticBufs));
    say_("A Pony carries what is needed: " + Reporter::describe(ofVehicle.staticBufs));
}

// --- On the way ---

bool Adventure::fight(std::string_view fieldId) {
    // Each field gets a new Fight with the same seed, while the hero is passed on with all that it
    // has gained. The field must exist, which the caller has to make sure of.
    Fight fight(*Data::FieldTable()->Get(std::string(fieldId)), hero_, seed_, say_);
    // The ally, the kill handler and the food all have to be in place before run, which plays the
    // fight and gives its result.
    fight.join(ally_);
    fight.onKill = [&](const RaceType& race) {
        quests_.killed(race);
        achievements_.did(AchievementTaskType::KillMonsterAny);
    };
    // Uses one of each stack that is found, not the whole stack.
    for (const auto& food : hero_.inventory.FindAllMaterials(
             [](const MaterialSchema& stack) { return stack.data()->kindType == ItemKindType::UseItem; })) {
        fight.use(*food->data());
    }
    return fight.run(600);
}

void Adventure::completeCollections() {
    for (const CollectionData* const row : Data::CollectionTable()->get(CollectionType::Item)) {
        const auto isThere = [&](const CollectionMaterial& material) {
            // Only stackable materials count, so a collection that asks for a piece of equipment
            // is not completed here.
            return material.getItemData()->isStackable() &&
                   hero_.inventory.hasMaterial(material.getItemData()->GetIdNum(), material.count);
        };
        // Everything is checked before anything is taken, so a collection is paid in full or left
        // alone. Gold is read anew for each row: with 100 and two collections at 60, the first
        // leaves 40 and the second is passed over.
        if (hero_.isCollectionCompleted(row->id) || hero_.getPoint(RewardType::Gold) < row->collectCost ||
            !std::ranges::all_of(row->materials, isThere))
            continue;
        hero_.reducePoint(RewardType::Gold, row->collectCost);
        for (const CollectionMaterial& material : row->materials) {
            hero_.inventory.removeMaterial(material.getItemData()->GetIdNum(), material.count);
        }
        hero_.addCollectionsCompleted(row->id, 0);
        say_(format("Collection {0} is complete: ", row->id) + Reporter::describe(row->buffs));
    }
}

void Adventure::completeStones() {
    for (const BrekStoneData* const row : Data::BrekStoneTable()->GetAll()) {
        const auto material = static_cast<int32_t>(row->materialType);
        // Each stone takes one piece of its material and its price, and again both are checked
        // before either is taken. Stones completed earlier are skipped, so coming back after the
        // next field does not pay twice.
        if (hero_.isBrekStoneCompleted(row->id) || !hero_.inventory.hasMaterial(material, 1) ||
            hero_.getPoint(RewardType::Gold) < row->price)
            continue;
        hero_.reducePoint(RewardType::Gold, row->price);
        hero_.inventory.removeMaterial(material, 1);
        // An index from 0, drawn from the seeded generator, so the same seed gives the same
        // result. GetBuff and the collection take it as it is; the message adds 1, so index 2 is
        // told as level 3.
        const int32_t level = row->GetRandomAbilityIdx(MersenneTwister::instance, 0);
        hero_.collection.AddCollected(row->id, level, 0);
        say_(format("Stone {0} is complete at level {1}: ", row->id, level + 1) +
             Reporter::describe({*row->GetBuff(level)}));
    }
}

} // namespace game
