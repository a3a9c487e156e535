#pragma once

#include <cstdint>
#include <typeinfo>

#include "server/accounts/States.h"

namespace game {

class Account;
class GameServer;
class Player;

States& statesOfCharacter(const Player& player);
States& statesOfCharacter(GameServer& server, uint64_t teamId);
States& statesOfAccount(const Player& player);
States& statesOfAccount(Account& account);
States& sharedStates(const Player& player);
States& sharedStates(GameServer& server);

// What the server keeps of a subject beyond what is in the characters. The subject's own file declares it:
//
//     struct Mailbox {
//         List<std::shared_ptr<MailSchema>> mails;
//         void sync(ISynchronizer& s) { s.sync("mails", mails); }
//     };
//     const CharacterState<Mailbox> mailbox("mails"); // inline const in a header
//
//     mailbox.of(player).mails.edit().push_back(mail);
//
// One that has many of a kind, like Guilds, may give each a row of its own by parts() and readPart(). Where
// there are thousands, like in Market, changedParts() tells which are to be compared with what is saved.
//
// It begins as its constructor makes it. It is saved by its name, which is never changed or used again; a
// sync that reads otherwise than before needs a new name, too, or no server starts with the accounts from
// before. A type without a sync lives as long as the server.
template <class T>
class State {
public:
    explicit State(const char* subject) : subject_(subject) {
        States::announce(subject, typeid(T), States::formOf<T>());
    }

protected:
    T& in(States& states) const { return *static_cast<T*>(states.get(subject_, States::formOf<T>())); }
    const T& seenIn(States& states) const {
        return *static_cast<const T*>(states.look(subject_, States::formOf<T>()));
    }

private:
    const char* subject_;
};

// Each character has its own.
template <class T>
class CharacterState : public State<T> {
public:
    using State<T>::State;
    T& of(const Player& player) const { return this->in(statesOfCharacter(player)); } // who plays one
    // Also of one whom nobody plays now. Refuses the request when there is none of that id.
    T& of(GameServer& server, uint64_t teamId) const { return this->in(statesOfCharacter(server, teamId)); }
};

// All characters of an account have it together.
template <class T>
class AccountState : public State<T> {
public:
    using State<T>::State;
    T& of(const Player& player) const { return this->in(statesOfAccount(player)); }
    T& of(Account& account) const { return this->in(statesOfAccount(account)); }
};

// Belongs to nobody, like guilds, the market and rankings.
template <class T>
class SharedState : public State<T> {
public:
    using State<T>::State;
    T& of(const Player& player) const { return this->in(sharedStates(player)); }
    T& of(GameServer& server) const { return this->in(sharedStates(server)); }
    // For who only looks, and that often. `of` has a lot to do later:
    // all that was asked for by it is compared with what is saved.
    const T& seenBy(const Player& player) const { return this->seenIn(sharedStates(player)); }
    const T& seenBy(GameServer& server) const { return this->seenIn(sharedStates(server)); }
};

} // namespace game
