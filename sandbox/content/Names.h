#pragma once

#include <string>
#include <vector>

namespace content {

// Reads a list of pictures' names, one a line, and adds the pictures of the master data, which are all texts that end in ".png".
// A line with braces gives a name for each of their values:
//
//     {1..5}               these numbers
//     {Country.country}    that column of the master data
//     {Country.country:4}  the same, with four digits
//     {FormerPlayers}      the ids of the coaches who were players
std::vector<std::string> readNames(const std::string& path);

// What the master data say of one row: masterText("Formation", "name", 1).
std::string masterText(std::string_view table, std::string_view column, int id);

}  // namespace content
