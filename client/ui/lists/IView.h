#pragma once

namespace game {

// A widget that shows one record, as the rows of a list do.
template <class T>
class IView {
public:
    // With `force` the data has changed, else the same data may only have come into sight.
    virtual void Set(const T& data, bool force) = 0;

protected:
    ~IView() = default;
};

} // namespace game
