#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game::NetMsg {

// The client sends only the one that creates a rune.

class LevelUpItem : public NetMsgBase {
public:
    class Result;

    uint64_t itemId = 0;
    List<uint64_t> items = std::vector<uint64_t>();
    List<std::shared_ptr<MaterialSchema>> materials = std::vector<std::shared_ptr<MaterialSchema>>();

    void doSync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.sync("items", items);
        s.sync("materials", materials);
    }
};

class LevelUpItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;

    void doSync(ISynchronizer& s) override { s.sync("item", item); }
};

class PromoteItem : public NetMsgBase {
public:
    class Result;

    uint64_t itemId = 0;
    uint64_t composeItemId = 0; // the item that is used up
    ItemType stone = ItemType::None;

    void doSync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.sync("composeItemId", composeItemId);
        s.syncenum("stone", stone);
    }
};

class PromoteItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;
    bool success = false;
    List<std::shared_ptr<MaterialSchema>> returnStones;

    void doSync(ISynchronizer& s) override {
        s.sync("item", item);
        s.sync("success", success);
        s.sync("returnStones", returnStones);
    }
};

class CreateRune : public NetMsgBase {
public:
    class Result;

    ItemType runeType = ItemType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("runeType", runeType); }
};

class CreateRune::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> rune;
    std::shared_ptr<MaterialSchema> stoneUsed;

    void doSync(ISynchronizer& s) override {
        s.sync("rune", rune);
        s.sync("stoneUsed", stoneUsed);
    }
};

class UpgradeRune : public NetMsgBase {
public:
    class Result;

    uint64_t runeId = 0;

    void doSync(ISynchronizer& s) override { s.sync("runeId", runeId); }
};

class UpgradeRune::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> rune;
    std::shared_ptr<MaterialSchema> stoneUsed;

    void doSync(ISynchronizer& s) override {
        s.sync("rune", rune);
        s.sync("stoneUsed", stoneUsed);
    }
};

} // namespace game::NetMsg
