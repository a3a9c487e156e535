#pragma once

namespace game {

// Lets a test change a table of the sample game or one of its rows, until its SampleData ends:
//
//     changeable(*Data::StoreTable()->Get("BagPlaces")).maxAmountPerBuy = 3;
template <class T>
T& changeable(const T& data) {
    return const_cast<T&>(data);
}

} // namespace game
