#pragma once

#include "engine/Bundle.h"
#include "sandbox/content/figures/People.h"

#include <deque>

namespace content {

// Writes bundles. Each holds an asset with the name of the bundle, and the assets that this one is made from.
class Packer {
public:
    explicit Packer(const std::string& folder) : mFolder(folder) {}

    void begin(const String& name);
    Ref<engine::Texture> picture(const String& name, const std::string& bytes);  // a texture for the bundle's materials
    template <class T>
    void add(const String& name, const T& object) {
        add(name, T::kind, object.toFile());
    }
    void add(const String& name, engine::AssetKind kind, std::string bytes);
    void end();

    // A bundle with a single asset.
    void pack(const String& name, std::string picture);
    template <class T>
    void pack(const String& name, const T& object) {
        begin(name);
        add(name, object);
        end();
    }

private:
    std::string mFolder;
    String mName;
    // The names and bytes that mAssets points to. A deque doesn't move them while it grows.
    std::deque<std::pair<std::string, std::string>> mKept;
    std::vector<engine::Bundle::Asset> mAssets;
};

// Models of one colour. `part` is the name of the node that shows them, and of its material.
Ref<engine::Model> makeThing(const String& name, const Clay& clay, const Region& region, Color color, const char* part);
void packThing(Packer& to, const String& name, const Clay& clay, const Region& region, Color color, const char* part);

void packMotions(Packer& to);
void packConfetti(Packer& to);    // in Confetti.cpp
void packSupporters(Packer& to);  // in Supporters.cpp

// ---- Kits.cpp
void packKits(Packer& to);
void paintShirt(Brush& brush, int pattern);  // red, green and blue stand for the club's second, third and fourth colour

}  // namespace content
