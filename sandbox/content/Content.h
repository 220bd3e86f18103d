#pragma once

#include <string>

// Makes what the client needs besides its program. The same sources always give the same files.
namespace content {

void makeTexts(const std::string& folder);
void makeSystemSounds(const std::string& folder);  // those that come with the program
void makeSounds(const std::string& folder);
void makePictures(const std::string& folder);  // a bundle each
void makeMatchLogic(const std::string& folder);
void makeBodies(const std::string& folder);  // what people wear, and how they move
void makeHeads(const std::string& folder);   // with hair
void makeList(const std::string& folder);    // of what lies in its folder "assets"

}  // namespace content
