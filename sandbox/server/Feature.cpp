/*
 * Keeps the list of features, made at first use because static initialisers add to it.
 */
#include "sandbox/server/Feature.h"

namespace sandbox {

std::vector<Feature>& Feature::all() {
    static std::vector<Feature> features;
    return features;
}

bool Feature::add(const Feature& feature) {
    all().push_back(feature);
    return true;
}

}  // namespace sandbox
