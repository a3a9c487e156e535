#pragma once

namespace game {

class ISynchronizer;

// An object that exists on both sides before it is synchronised: an entity, a command, a state. Its sync
// names each of its fields, to write or to fill them. Writing leaves the object as it is: threads may write
// the same one at once.
class ISyncObject {
public:
    virtual ~ISyncObject() = default;
    virtual void sync(ISynchronizer& s) = 0;
};

// What every message, record, table and table row is: an object that may be absent where it is a field.
class ISyncObjectNullable : public ISyncObject {
public:
    // A message that a server takes from a client that has not logged in yet.
    virtual bool isBeforeLogin() const { return false; }
};

// An object that says itself whether it stands for none.
class ISyncObjectNullObject : public ISyncObject {
public:
    virtual bool isNull() const = 0;
};

} // namespace game
