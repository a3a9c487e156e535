#pragma once

#include <cstdint>

#include "battle/entities/IEntityProxy.h"

namespace game {

// The views of the objects that tell them more than that they leave.

class IDropBoxProxy : public IEntityProxy {
public:
    virtual void Damage() {} // one moment at which the box hurts those around it
};

class IFlagProxy : public IEntityProxy {
public:
    // The uids of the carriers, 0 for none.
    virtual void OnHolderChanged(uint64_t /*oldHolder*/, uint64_t /*newHolder*/) {}
};

class IPetProxy : public IEntityProxy {};

class ISkyLightTowerProxy : public IEntityProxy {
public:
    virtual void OnRemainCountChanged() {}
};

class IStormProxy : public IEntityProxy {
public:
    virtual void Damage() {} // one moment at which the storm hurts those outside
};

} // namespace game
