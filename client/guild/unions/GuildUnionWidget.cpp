/*
 * Keeps the pending union requests of the player's guild and lists them by the chosen sort type.
 * Set takes the current uids, drops entries that are no longer among them, and has load fetch the
 * guilds when one is lacking. Every change of the list or the sort type ends in DataSort, which
 * fills the grid.
 */
#include "client/guild/unions/GuildUnionWidget.h"

#include <algorithm>

#include "client/guild/unions/GuildUnionItemWidget.h"
#include "client/net/stores/DataStore.h"
#include "client/ui/windows/Window.h"
#include "messages/guildbattles/GuildUnions.h"

namespace game {

using NetMsg::GuildUnionReuqestInfo;

AUTHORED(GuildUnionWidget, WidgetBase, sortMethod, rows<GuildUnionItemWidget>(grid))

void GuildUnionWidget::onCreate() {
    std::vector<std::string> texts;
    for (const SortType type : {SortType::All, SortType::Send, SortType::Receive})
        texts.push_back(textOf("unionsorttype", type));
    sortMethod->clearOptions();
    sortMethod->addOptions(texts);
    // The number of the choice becomes a SortType directly, so the texts above have to stay in the
    // order of the enum.
    sortMethod->changed.add([this](int32_t type) {
        sortType_ = SortType{type};
        DataSort();
    });
}

void GuildUnionWidget::UnionDataClear() {
    unionGuildDataList_.clear();
    DataSort();
}

void GuildUnionWidget::Set(const List<uint64_t>& unionIdList) {
    if (unionIdList.empty()) return UnionDataClear();
    // After this each entry left is one of the given uids, so has fails below only when a uid has
    // no entry yet.
    std::erase_if(unionGuildDataList_, [&](const Entry& each) {
        return std::ranges::count(*unionIdList, each.request->unionUid) == 0;
    });
    DataSort(); // what was settled goes at once
    if (!has(*unionIdList)) load(*unionIdList);
}

bool GuildUnionWidget::has(const std::vector<uint64_t>& unionIds) const {
    const auto isShown = [&](uint64_t uid) {
        return std::ranges::any_of(unionGuildDataList_,
                                   [&](const Entry& each) { return each.request->unionUid == uid; });
    };
    // Uids 4 and 9 against an entry for 4 alone differ in size, 2 and 1, and are loaded. Equal
    // sizes still need the check of each uid.
    return unionIds.size() == unionGuildDataList_.size() && std::ranges::all_of(unionIds, isShown);
}

// What came without a guild is left out, and what was settled before the answer came.
void GuildUnionWidget::load(const std::vector<uint64_t>& unionIds) {
    GuildUnionReuqestInfo request;
    for (const uint64_t uid : unionIds)
        request.guildIds.edit().push_back(DataStore::instance().GetUnionTargetGuildId(uid));
    // The uids are copied into the callback because the reply is matched by place: guild i belongs
    // to uid i. A reply of another length can't be matched, and the old entries stay.
    fetch(this, request, [this, unionIds](const GuildUnionReuqestInfo::Result& reply) {
        if (reply.guilds.size() != unionIds.size() || reply.guildsMemberCounts.size() != unionIds.size())
            return;
        unionGuildDataList_.clear();
        for (std::size_t i = 0; i < unionIds.size(); ++i) {
            // Looked up anew, since a request may have been accepted or withdrawn while the answer
            // was on its way.
            const auto found = DataStore::instance().GetUnion(unionIds[i]);
            const bool isPending = found && found->unionType == GuildUnionSchema::UnionType::Request;
            if (isPending && reply.guilds[i])
                unionGuildDataList_.push_back({found, reply.guilds[i], reply.guildsMemberCounts[i]});
        }
        DataSort();
    });
}

void GuildUnionWidget::DataSort() {
    const auto byTime = [](const Entry& each) { return each.request->changeTime; };
    // The field that must hold the own guild: the sender for Send, the receiver for Receive. For
    // All it is not used.
    const auto side =
        sortType_ == SortType::Send ? &GuildUnionSchema::fromGuildId : &GuildUnionSchema::toGuildId;
    // Filtered as a copy, so that a change back to All needs no new request.
    std::vector<Entry> shown = unionGuildDataList_;
    if (sortType_ != SortType::All) {
        std::erase_if(shown,
                      [&](const Entry& each) { return (*each.request).*side != DataStore::myGuildId(); });
        // The lowest changeTime comes first, and equal times keep their order. All keeps the order
        // in which the entries were loaded.
        std::ranges::stable_sort(shown, {}, byTime);
    }
    grid->SetData<GuildUnionItemWidget>(shown, [](const Entry& entry, GuildUnionItemWidget& row) {
        row.Set(entry.guild, entry.memberNum, entry.request);
    });
}

} // namespace game
