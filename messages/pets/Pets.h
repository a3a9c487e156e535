/*
 * Requests for a player's pets, from equipping and feeding to selling, combining, locking, naming
 * and recalling them, each with a nested Result. Pets are named by 64-bit ids in the requests,
 * singly or in lists. The replies bring back just what the request leads to: an id, a flag, a
 * pet's record or a reward. Outer class and Result are separate messages, each with its own
 * fields, so a change to one does not reach the other.
 */
#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Equips a pet.
class ChangePet : public NetMsgBase {
public:
    class Result;

    uint64_t petId = 0; // 0 for none

    void doSync(ISynchronizer& s) override { s.sync("petId", petId); }
};

class ChangePet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // The reply has its own petId, apart from the one in the request, and it too starts at 0.
    uint64_t petId = 0;

    void doSync(ISynchronizer& s) override { s.sync("petId", petId); }
};

class SellPet : public NetMsgBase {
public:
    class Result;

    List<uint64_t> petIds;

    void doSync(ISynchronizer& s) override { s.sync("petIds", petIds); }
};

class SellPet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // A single reward for the whole list of pets in the request, not one for each.
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

// Feeds a pet.
class LevelUpPet : public NetMsgBase {
public:
    class Result;

    uint64_t petId = 0;
    List<uint64_t> itemUids; // what it eats
    // Records, where itemUids holds bare ids: the two lists name what is spent in different ways,
    // and either can stay empty.
    List<std::shared_ptr<MaterialSchema>> materials;

    void doSync(ISynchronizer& s) override {
        s.sync("petId", petId);
        s.sync("itemUids", itemUids);
        s.sync("materials", materials);
    }
};

class LevelUpPet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<PetSchema> pet;

    void doSync(ISynchronizer& s) override { s.sync("pet", pet); }
};

// Makes new pets of others.
class CombinePet : public NetMsgBase {
public:
    class Result;

    List<uint64_t> materialPets;
    ItemType boostItemScroll = ItemType::None; // the scroll that helps, or None

    void doSync(ISynchronizer& s) override {
        s.sync("materialPets", materialPets);
        // An enum value, which goes through syncenum. Left alone it is sent as None, so a request
        // without a scroll needs no extra step.
        s.syncenum("boostItemScroll", boostItemScroll);
    }
};

// The pets that were sent are used up.
class CombinePet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // A number, where StrengthenPet::Result has a flag, as one request can make several pets.
    int32_t successCount = 0;
    std::shared_ptr<RewardInfo> reward;
    uint64_t mailId = 0;                        // of the mail that brings the result, 0 when none was sent
    std::shared_ptr<MaterialSchema> removedMat; // what it took besides, or null

    void doSync(ISynchronizer& s) override {
        s.sync("successCount", successCount);
        s.sync("reward", reward);
        s.sync("mailId", mailId);
        s.sync("removedMat", removedMat);
    }
};

class LockPet : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0;
    // A target and not a toggle: sending the same request twice asks for the same state both
    // times.
    bool islocked = false; // the state that it shall have

    void doSync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("islocked", islocked);
    }
};

class LockPet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // The reply gives the state without the pet's id, which only the request holds.
    bool islocked = false;

    void doSync(ISynchronizer& s) override { s.sync("islocked", islocked); }
};

class ChangePetName : public NetMsgBase {
public:
    class Result;

    uint64_t petId = 0;
    Text nameToChange;

    void doSync(ISynchronizer& s) override {
        s.sync("petId", petId);
        s.sync("nameToChange", nameToChange);
    }
};

// Adds no fields, so the name is not repeated here. A client that shows it has to keep the one it
// sent.
class ChangePetName::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Names no pet. The reply tells which one is selected.
class RecallPet : public NetMsgBase {
public:
    class Result;
};

class RecallPet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t selectedPetId = 0; // from now on

    void doSync(ISynchronizer& s) override { s.sync("selectedPetId", selectedPetId); }
};

} // namespace game::NetMsg
