#pragma once

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
}

namespace sandbox {

class World;
struct Fixture;

// Where and before whom a match is played: the stadium of the home club, by day or night, its crowd and its chant.
void setVenue(World& world, const Fixture& fixture, Palvo::HttpRequest::SMpMatchHeader& header);

}  // namespace sandbox
