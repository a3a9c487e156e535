#pragma once

namespace game {

// An object that ObjPool hands out again and again.
class IFlushable {
public:
    virtual ~IFlushable() = default;

    // True while the object lies in its pool. Only the pool sets it.
    virtual bool GetFlushed() const = 0;
    virtual void SetFlushed(bool flushed) = 0;

    // Ends the object's use: it clears itself and goes back to its pool.
    virtual void Flush() = 0;
};

} // namespace game
