/*
 * Decides whether a content is open to the character, and remembers which openings the player has
 * been told about. getState takes the row from getUnlockData, checks its conditions against the
 * team and guild, then the tickets if wanted, and last looks into the saved list to tell news from
 * what is known. OnLogIn loads that list and must run before the news is asked for, or contents
 * opened long ago would be announced.
 */
#include "client/net/stores/ContentsUnlockStore.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "core/generic/EnumUtil.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"

namespace game {

// --- What was shown ---

bool UnlockShowSaveData::isShown(ContentType contentType) const {
    return std::ranges::count(alreadyShowns_, contentType) > 0;
}

void UnlockShowSaveData::setShown(const std::vector<ContentType>& contentTypes) {
    for (const ContentType type : contentTypes) {
        if (!isShown(type)) alreadyShowns_.push_back(type);
    }
    ClientSaveData::HeroDependency::Set<UnlockShowSaveData>(Session::teamId(), *this);
}

std::string UnlockShowSaveData::serialize() const {
    std::string text;
    for (const ContentType type : alreadyShowns_) {
        if (!text.empty()) text += ';';
        text += EnumUtil<ContentType>::ToString(type);
    }
    return text;
}

void UnlockShowSaveData::deserialize(std::string_view text) {
    alreadyShowns_.clear();
    for (const auto& name : split(text, ';')) {
        ContentType type{};
        // An empty piece is skipped, so "Pet;;Craft" still gives both types.
        if (name.empty()) continue;
        if (!EnumUtil<ContentType>::TryParse(name, false, type)) return;
        alreadyShowns_.push_back(type);
    }
}

// --- What is open ---

static const ContentsUnlockData* rowOf(ContentType contentType) {
    const auto* table = Data::ContentsUnlockTable();
    return table ? table->Get(contentType) : nullptr;
}

const ContentsUnlockData* ContentsUnlockStore::getUnlockData(ContentType contentType) const {
    // A row in serverLockState comes before the table's; a null one there falls back to the table.
    const auto sent = serverLockState.find(contentType);
    return sent != serverLockState.end() && sent->second ? sent->second : rowOf(contentType);
}

ContentLockState ContentsUnlockStore::getState(ContentType contentType, bool checkTicket,
                                               UnlockParamType& lockedType) const {
    lockedType = UnlockParamType::None;
    const TeamInfo* team = Session::getTeamInfo();
    if (!team) return ContentLockState::Lock;
    const ContentsUnlockData* data = getUnlockData(contentType);
    if (!data) return ContentLockState::Unlock;
    const auto* guild = Session::instance()->guildJoinState.get();
    if (!ContentsUnlockTable::checkState(*team, guild, data, lockedType)) return ContentLockState::Lock;
    // Tickets count only where the row grants some: with 3 by default and 0 left today the content
    // is locked. lockedType is reset because checkState may have left a condition in it that the
    // player does meet.
    if (checkTicket && data->defaultTickets > 0 &&
        team->GetTicketRemain(data->id, TimeUtil::getGameDay()) < 1) {
        lockedType = UnlockParamType::None;
        return ContentLockState::Lock;
    }
    // Contents that were open from the beginning are not announced.
    const bool isNews = lockedType != UnlockParamType::None && !isAlreadyShown(contentType);
    return isNews ? ContentLockState::FirstTimeUnlock : ContentLockState::Unlock;
}

ContentLockState ContentsUnlockStore::getState(ContentType contentType, bool checkTicket) const {
    UnlockParamType lockedType{};
    return getState(contentType, checkTicket, lockedType);
}

Maybe<UnlockParamType> ContentsUnlockStore::lockedBy(ContentType contentType) {
    UnlockParamType lockedType{};
    // An empty result means open, while a present None means that only the tickets are missing.
    if (!Instance || Instance->getState(contentType, true, lockedType) != ContentLockState::Lock) return {};
    return lockedType;
}

std::vector<ContentType> ContentsUnlockStore::getFirstUnlocks() const {
    std::vector<ContentType> types = EnumUtil<ContentType>::GetValues();
    const auto isOld = [this](ContentType type) {
        // Tickets are left out, so a content that has just opened is news even when none remain
        // for today.
        return getState(type, false) != ContentLockState::FirstTimeUnlock;
    };
    types.erase(std::unique(types.begin(), types.end()), types.end()); // some have two names
    std::erase_if(types, isOld);
    return types;
}

int32_t ContentsUnlockStore::getSkillSlotUnlockLevel(int32_t slot) {
    return Data::LoadedTable<ContentsUnlockTable>().getSkillSlotUnlockLevel(slot);
}

int32_t ContentsUnlockStore::getUnlockValue(ContentType contentType, UnlockParamType paramType) {
    const ContentsUnlockData* row = rowOf(contentType);
    return row ? row->getParamInt(paramType) : 0;
}

void ContentsUnlockStore::OnLogIn(TeamInfo& teamInfo) {
    // The saved list has to be read first, because getFirstUnlocks compares with it and setShown
    // writes the whole list back. The session must already hold the team: without one each content
    // counts as locked and nothing is marked.
    shownData_.deserialize(ClientSaveData::HeroDependency::Get<UnlockShowSaveData>(teamInfo.Id()));
    shownData_.setShown(getFirstUnlocks()); // only what opens from now on is news
}

} // namespace game
