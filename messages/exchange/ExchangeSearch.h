#pragma once

#include "core/values/RaceType.h"
#include "data/items/GradeType.h"
#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/exchange/ExchangeSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game::NetMsg {

GAME_ENUM(ExchangeOrderType, None, Price, Register)

// One page of what others sell. All limits are inclusive.
class Exchange_Search : public NetMsgBase {
public:
    class Result;

    int32_t searchClass = 0; // a category of the market
    ItemType itemType = ItemType::None;
    RaceType raceType; // the class that can use it, none for all
    int32_t strengthenMin = 0;
    int32_t strengthenMax = 0;
    GradeType gradeMin = GradeType::None;
    GradeType gradeMax = GradeType::None;
    int32_t tierMin = 0;
    int32_t tierMax = 0;
    ExchangeOrderType orderType = ExchangeOrderType::None;
    int32_t page = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("searchClass", searchClass);
        s.syncenum("itemType", itemType);
        s.sync("raceType", raceType);
        s.sync("strengthenMin", strengthenMin);
        s.sync("strengthenMax", strengthenMax);
        s.syncenum("gradeMin", gradeMin);
        s.syncenum("gradeMax", gradeMax);
        s.sync("tierMin", tierMin);
        s.sync("tierMax", tierMax);
        s.syncenum("orderType", orderType);
        s.sync("page", page);
    }
};

class Exchange_Search::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<ExchangeSchema>> list;
    int32_t total = 0; // on all pages
    int32_t page = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("list", list);
        s.sync("total", total);
        s.sync("page", page);
    }
};

class Exchange_Buy : public NetMsgBase {
public:
    class Result;

    uint64_t exchangeUid = 0;

    void doSync(ISynchronizer& s) override { s.sync("exchangeUid", exchangeUid); }
};

// Has either the item or the material.
class Exchange_Buy::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;
    std::shared_ptr<MaterialSchema> material; // its count is what the character has now

    void doSync(ISynchronizer& s) override {
        s.sync("item", item);
        s.sync("material", material);
    }
};

} // namespace game::NetMsg
