/*
 * Compiles the instantiations that the header declares extern, so that unoptimised sources can
 * link to them.
 */
#include "core/containers/CommonTemplates.h"

#ifndef __OPTIMIZE__
template class std::basic_string<char>;
template class std::vector<std::string>;
template class std::vector<uint8_t>;
template class std::vector<int32_t>;
template class std::vector<uint64_t>;
template class std::vector<float>;
#endif
