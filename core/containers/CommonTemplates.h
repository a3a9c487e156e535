#pragma once

#include <cstdint>
#include <string>
#include <vector>

// What nearly every source uses compiles once, in CommonTemplates.cpp. Optimised code keeps its own copies,
// to inline them.
#ifndef __OPTIMIZE__
extern template class std::basic_string<char>;
extern template class std::vector<std::string>;
extern template class std::vector<uint8_t>;
extern template class std::vector<int32_t>;
extern template class std::vector<uint64_t>;
extern template class std::vector<float>;
#endif
