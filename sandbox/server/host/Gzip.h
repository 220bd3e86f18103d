/*
 * Turns bytes into a gzip stream, returned as a string.
 */
#pragma once

#include <string>

namespace sandbox {

std::string packGzip(std::string_view bytes);

}  // namespace sandbox
