/*
 * Carries a request to take things apart and the result of it. Both sides name single things by id
 * and stackable ones by type and count. The result keeps what was lost and what was gained in
 * separate dictionaries.
 */
#pragma once

#include "core/containers/Dictionary.h"
#include "data/craft/ExtractType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Takes things apart for the materials in them.
class ExtractItem : public NetMsgBase {
public:
    class Result;

    ExtractType type = ExtractType::Item;
    List<uint64_t> ids;
    // The keys are plain integers, so an ItemType has to be converted before it is looked up or
    // stored.
    Maybe<Dictionary<int32_t, int32_t>> materials; // counts by ItemType

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("ids", ids);
        s.sync("materials", materials);
    }
};

class ExtractItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<uint64_t> removed;
    // Counts by ItemType.
    Maybe<Dictionary<int32_t, int32_t>> removedMaterials;
    Maybe<Dictionary<int32_t, int32_t>> addedMaterials;

    // Adds to the count already there and does not replace it: calls with (5, 2) and (5, 3) raise
    // the count of type 5 by 5 in all. The dictionary is reached through edit() because
    // addedMaterials is a Maybe around it.
    void AddMaterial(int32_t matType, int32_t matCount) { addedMaterials.edit()[matType] += matCount; }

    void doSync(ISynchronizer& s) override {
        s.sync("removed", removed);
        s.sync("removedMaterials", removedMaterials);
        s.sync("addedMaterials", addedMaterials);
    }
};

} // namespace game::NetMsg
