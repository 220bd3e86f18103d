#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/String.h"

#include <array>

namespace Palvo::HttpRequest {
struct SSvPlayerDetailDisplay;
struct SSvTeamEditDispUniform;
struct SSvTeamEditInfo;
struct SSvTeamEditUniform;
}  // namespace Palvo::HttpRequest

namespace Palvo {

// The kit of a team as its players wear it: a ready-made set, or parts in colours of their own. Characters share it, and show
// a change when they are dressed next.
//
//   auto kit = UniformSetting::HomeGk(reply->uniform);
class UniformSetting : public Object {
public:
    struct Part {
        int ID = 0;
        String TexName;  // the name of a file on the bundle host
        // Numbers of ColorDef's palette; in a set, three digits each for red, green and blue. Only sets have a fourth colour.
        std::array<int, 4> Colors{};
    };

    // These take what one of the constructors below takes after `isHome`.
    template <class... A>
    static Ref<UniformSetting> Home(const A&... from) {
        return New<UniformSetting>(kHome, from...);
    }
    template <class... A>
    static Ref<UniformSetting> Away(const A&... from) {
        return New<UniformSetting>(kAway, from...);
    }
    template <class... A>
    static Ref<UniformSetting> HomeGk(const A&... from) {
        return New<UniformSetting>(kHome, from..., kGk);
    }
    template <class... A>
    static Ref<UniformSetting> AwayGk(const A&... from) {
        return New<UniformSetting>(kAway, from..., kGk);
    }
    static Ref<UniformSetting> Umpire();

    explicit UniformSetting(bool isHome, bool isGk = false);  // the default kit
    UniformSetting(bool isHome, const Ref<HttpRequest::SSvTeamEditDispUniform>& uniform, bool isGk = false);
    // The kit of a side in a match.
    UniformSetting(bool isHome, const Ref<HttpRequest::SSvTeamEditInfo>& team, int sponsorId, bool isGk = false);
    // The parts count only when there is no such set.
    UniformSetting(bool isHome, int setId, const Ref<HttpRequest::SSvTeamEditUniform>& parts);
    // What the player on this card wears.
    UniformSetting(bool isHome, const Ref<HttpRequest::SSvPlayerDetailDisplay>& card);

    void SetShtID(int id);         // the shirt; if its texture is missing, that of the default kit is shown
    void SetPntID(int id);         // pants
    void SetSoxID(int id);         // socks
    void SetSpnID(int id);         // the sponsor's mark
    void SetUniformSetID(int id);  // takes all parts of that set; if there is no such set, those of the default kit
    int UniformSetID() const { return mSetID; }
    bool UseUniformSet() const { return mSetID > 0; }
    bool UseSpn() const { return mSpnID > 0; }

    std::array<Color, 4> ColorsOf(const Part& part) const;

    Part Sht, Pnt, Sox;   // shirt, pants and socks
    String SpnTexName;    // the texture of the sponsor's mark
    int UniNumColor = 0;  // the colour of the squad number
    const bool IsHome, IsGK;

private:
    static constexpr bool kHome = true, kAway = false, kGk = true;

    void SetDefault();
    // `colors` are those of shirt, pants and socks. A keeper wears `gkColor` all over instead.
    void setParts(int shtId, int pntId, int soxId, const std::array<std::array<int, 4>, 3>& colors, int gkColor);

    int mSpnID = 0, mSetID = 0;
};

// What a squad wears.
struct UniformSettingGroup {
    UniformSettingGroup() : UniformSettingGroup(nullptr) {}
    // Wears the home kit of this uniform; without a uniform, the default kit.
    explicit UniformSettingGroup(const Ref<HttpRequest::SSvTeamEditDispUniform>& uniform);
    const Ref<UniformSetting>& GetDefaultOrGk(int posDetailId) const {
        constexpr int kGoalkeeper = 1;
        return posDetailId == kGoalkeeper ? mGk : mDefault;
    }

    Ref<UniformSetting> mDefault, mGk;
};

}  // namespace Palvo
