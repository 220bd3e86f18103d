#pragma once

#include <string>

// Makes what the client needs besides its program. The same sources always give the same files.
// Each function is a step of the build, named in parts.cmake.
namespace content {

void makeTexts(const std::string& folder);
void makeAppIcon(const std::string& folder);
void makeCheckFiles(const std::string& folder);    // all texts side by side, for the developers' checkers
void makeBenchmark(const std::string& folder);     // the models and presets of the benchmark
void makeSystemSounds(const std::string& folder);  // the sounds that come with the program
void makeSounds(const std::string& folder);
void makeMatchSounds(const std::string& folder);  // also the chants
void makePictures(const std::string& folder);     // each picture in a bundle of its own
void makePortraits(const std::string& folder);    // the faces of people on their cards
void makeEventScenes(const std::string& folder);  // also the highlights, and what people carry in them
void makeStadiums(const std::string& folder);     // also crowds and boards
void makeEffects(const std::string& folder);
void makeMatchLogic(const std::string& folder);
void makeMatchMotions(const std::string& folder);
void makeBodies(const std::string& folder);     // what people wear, and how they move
void makeHeads(const std::string& folder);      // also hair
void makePhotoFace(const std::string& folder);  // what a photo of a face is laid upon
void makeFaceModel(const std::string& folder);  // with which the client finds the marks of a face in a photo
void makeList(const std::string& folder);       // gathers what the other steps have made for the client to download, and lists it

}  // namespace content
