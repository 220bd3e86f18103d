#pragma once

#include <string>

// Makes what the client needs besides its program. The same sources always give the same files.
// Each function is a step of the build, named in parts.cmake.
namespace content {

void makeTexts(const std::string& folder);
void makeCheckFiles(const std::string& folder);    // all texts side by side, for the developers' checkers
void makeBenchmark(const std::string& folder);     // its models and presets
void makeSystemSounds(const std::string& folder);  // those that come with the program
void makeSounds(const std::string& folder);
void makeMatchSounds(const std::string& folder);  // with the chants
void makePictures(const std::string& folder);     // a bundle each
void makePortraits(const std::string& folder);    // of people, for their cards
void makeEventScenes(const std::string& folder);  // with highlights, and their props
void makeStadiums(const std::string& folder);     // with crowds and boards
void makeEffects(const std::string& folder);
void makeMatchLogic(const std::string& folder);
void makeMatchMotions(const std::string& folder);
void makeBodies(const std::string& folder);     // what people wear, and how they move
void makeHeads(const std::string& folder);      // with hair
void makePhotoFace(const std::string& folder);  // what a photo of a face is laid upon
void makeFaceModel(const std::string& folder);  // by which the marks of a face are found
void makeList(const std::string& folder);       // gathers the parts beside the folder in its "assets", and lists them

}  // namespace content
