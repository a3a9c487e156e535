/*
 * Requests and replies around the choice of a character: listing, creating and deleting
 * characters, and going back to this choice or to the login screen. All the requests here report
 * themselves as lobby messages, but leave isBeforeLogin as the base class has it. The replies to
 * creating and deleting carry a full list, so a client can replace its own instead of patching it.
 */
#pragma once

#include "core/values/RaceType.h"
#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/SimpleTeamInfo.h"

namespace game::NetMsg {

// The account's characters on this game server. Creating and deleting one answers with the new list.
class GetTeamList : public NetMsgBase {
public:
    class Result;

    bool IsLobbyMsg() const override { return true; }
};

class GetTeamList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<SimpleTeamInfo>> teamlist;
    uint64_t selectedTeamId = 0; // the one chosen last

    void doSync(ISynchronizer& s) override {
        s.sync("teamlist", teamlist);
        s.sync("selectedTeamId", selectedTeamId);
    }
};

class CreateTeam : public NetMsgBase {
public:
    // Declared before Result, which is nested and so can name Error without a prefix.
    GAME_NESTED_ENUM(Error, None, TeamNameExist, InvalidName, CreateFailed)
    class Result;

    Text teamname;
    RaceType raceType;
    List<ItemType> initialCostumes;
    bool skipTutorial = false;

    bool IsLobbyMsg() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("teamname", teamname);
        s.sync("raceType", raceType);
        // syncenum takes the whole list here, just as it takes a single ItemType in other
        // messages.
        s.syncenum("initialCostumes", initialCostumes);
        s.sync("skipTutorial", skipTutorial);
    }
};

class CreateTeam::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Starts as None, so whoever refuses a request has to set it: an untouched reply reads as a
    // success.
    Error error = Error::None;
    List<std::shared_ptr<SimpleTeamInfo>> teamlist;

    void doSync(ISynchronizer& s) override {
        s.syncenum("error", error);
        // Sent whatever error says, so an empty list does not by itself mean that the creation
        // failed.
        s.sync("teamlist", teamlist);
    }
};

class DeleteTeam : public NetMsgBase {
public:
    class Result;

    uint64_t teamId = 0;
    // It is still part of what is written, so a client's request carries it as false.
    bool forced = false; // never by the client

    bool IsLobbyMsg() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("forced", forced);
    }
};

class DeleteTeam::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<SimpleTeamInfo>> teamlist;

    void doSync(ISynchronizer& s) override { s.sync("teamlist", teamlist); }
};

// Leaves the world for the choice of a character, and that for the login screen.
class GoToSelectChr : public NetMsgBase {
public:
    class Result;

    bool IsLobbyMsg() const override { return true; }
};

// Has no fields of its own: its arrival is the answer, together with what NetMsgResponse holds.
class GoToSelectChr::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class GoToLogin : public NetMsgBase {
public:
    class Result;

    bool IsLobbyMsg() const override { return true; }
};

class GoToLogin::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

} // namespace game::NetMsg
