#pragma once

#include <string>

// Makes what the client needs besides its program. The same sources always give the same files.
// Each function is a step of the build, named in parts.cmake. Behind each stands the file that it is in.
namespace content {

void makeTexts(const std::string& folder);         // Texts.cpp
void makeCheckFiles(const std::string& folder);    // Texts.cpp: all texts side by side, for the developers' checkers
void makeAppIcon(const std::string& folder);       // AppIcon.cpp
void makeBenchmark(const std::string& folder);     // Benchmark.cpp: the models and presets of the benchmark
void makeSystemSounds(const std::string& folder);  // Sounds.cpp: the sounds that come with the program
void makeSounds(const std::string& folder);        // Sounds.cpp
void makeMatchSounds(const std::string& folder);   // MatchSounds.cpp: also the chants
void makePictures(const std::string& folder);      // Pictures.cpp: each picture in a bundle of its own
void makePortraits(const std::string& folder);     // People.cpp: the faces of people on their cards
void makeEventScenes(const std::string& folder);   // scenes/EventScenes.cpp: also the highlights, and what people carry in them
void makeStadiums(const std::string& folder);      // stadium/Stadium.cpp: also crowds and boards
void makeEffects(const std::string& folder);       // effects/Effects.cpp
void makeMatchLogic(const std::string& folder);    // MatchLogic.cpp
void makeMatchMotions(const std::string& folder);  // figures/Strides.cpp
void makeBodies(const std::string& folder);        // figures/Figures.cpp: what people wear, and how they move
void makeHeads(const std::string& folder);         // figures/Figures.cpp: also hair
void makePhotoFace(const std::string& folder);     // figures/Photo.cpp: what a photo of a face is laid upon
void makeFaceModel(const std::string& folder);     // figures/Photo.cpp: with it, the client finds the marks of a face in a photo

// Gathers what the other steps have made for the client to download, and lists it.
void makeList(const std::string& folder);  // List.cpp

}  // namespace content
