#pragma once

#include <string>
#include <vector>

namespace content {

// The names of a list: one a line. "{1..5}" stands for these numbers, "{Country.country}" for that column of the master
// data, "{Country.country:4}" for it with four digits, "{FormerPlayers}" for the coaches who were players; every text of the
// master data that ends in ".png" is added.
std::vector<std::string> readNames(const std::string& path);

// What the master data say of one row: masterText("Formation", "name", 1).
std::string masterText(std::string_view table, std::string_view column, int id);

}  // namespace content
