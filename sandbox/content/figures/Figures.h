#pragma once

#include "engine/Bundle.h"
#include "sandbox/content/figures/People.h"

#include <deque>

namespace content {

// Writes bundles. One has an asset of its own name, and what that is made from.
class Packer {
public:
    explicit Packer(const std::string& folder) : mFolder(folder) {}

    void begin(const String& name);
    Ref<engine::Texture> picture(const String& name, const std::string& bytes);  // for its materials
    template <class T>
    void add(const String& name, const T& object) {
        add(name, T::kind, object.toFile());
    }
    void add(const String& name, engine::AssetKind kind, std::string bytes);
    void end();

    // All at once.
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
    std::deque<std::pair<std::string, std::string>> mKept;
    std::vector<engine::Bundle::Asset> mAssets;
};

// Models of one colour.
Ref<engine::Model> makeThing(const String& name, const Clay& clay, const Region& region, Color color, const char* part);
void packThing(Packer& to, const String& name, const Clay& clay, const Region& region, Color color, const char* part);
void packKits(Packer& to);
void paintShirt(Brush& brush, int pattern);  // red, green and blue where its second to fourth colour are
void packMotions(Packer& to);
void packConfetti(Packer& to);
void packSupporters(Packer& to);

}  // namespace content
