#pragma once

#include "engine/Array.h"
#include "widgets/cards/DetailShield.h"

#include <optional>

namespace Palvo {
class UniformSetting;
}
namespace Palvo::HttpRequest {
struct SSvBonusRate;
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
}  // namespace Palvo::HttpRequest
namespace engine {
class Texture;
}

namespace Palvo::Common::UI {

// The card of a player: `ELEMENT(PlayerDetailShield, mCard)`, then `mCard->PopulateData(player)`.
class PlayerDetailShield : public DetailShield {
public:
    // What the middle of the card tells.
    enum DisplayMode {
        Condition,
        PlayerImg,
        MixMode,
        PlayStyle,
        Tactics,
        NationalFlag,
        ConditionGradeRank,
        Skill,
        LimitBreak,
        TransferTraining,
        Club,
        Ability,
    };
    using Full = Ref<HttpRequest::SSvPlayerDetail>;
    using Display = Ref<HttpRequest::SSvPlayerDetailDisplay>;
    struct ExtraInfo {
        std::optional<int> mScModeActPt;        // matches that he can still play in the star challenge
        std::optional<int> mScModeActPtBefore;  // how many he had before, while the gauge shows what a match has cost
        Ref<UniformSetting> mKit;               // none is the kit of the user's club
    };

    // Sets all that it shows, so that rows of lists can be used again; covers and marks come after it.
    void PopulateData(const Full& player, DisplayMode mode = MixMode, const ExtraInfo& extra = {});
    // Without a kit he wears his own, or the white one.
    void PopulateData(const Display& player, DisplayMode mode = MixMode, const Ref<UniformSetting>& kit = {});
    void ChangeMode(DisplayMode mode);
    DisplayMode mode() const { return mMode; }
    // The face of one who was made from a photo, while that is not yet kept.
    void SetRorizIrodiPlayerTex(const Ref<engine::Texture>& face);

    enum class Label { None, isOrganized, isRental, isJoined, isINTLC, isTROVEX };
    void SetCoverLabel(Label label, const String& text = {});  // says why he can't be chosen; isTROVEX needs a text
    void SetCoverUpperHalf(bool covered);                      // covers it without saying why

    static bool RequireSpecialStatus(const Full& player, const ExtraInfo& extra);
    static bool IsPlayerStarMark(int dataType);                     // whether he is a trainee of the star challenge
    static bool IsPlayerZMark(const String& career, int dataType);  // whether he belongs to the second career
    static bool IsShowCareer(int dataType, bool isDispCareer, const String& career);

protected:
    const Spot& spot(int part) const override;
    void ShowDetail() const override;
    virtual bool IsOnPitch() const { return false; }  // such a card is smaller, has a frame of its own and no stars

private:
    static constexpr bool kGrey = true;
    void common();
    void name(const String& text);
    void status();
    void cover();
    void stars(bool grey = false);
    void playable();
    bool staysAtHome() const;

    // ---- PlayerPatterns.cpp: parts of the middle, which the modes put together
    using Pattern = void (PlayerDetailShield::*)();
    void position();
    void career();
    void face();
    void portrait();
    void shirt();
    void grade();
    void playStyle();
    void tactics();
    void nation();
    void skills();
    void limitBreak();
    void destinations();
    void club();
    void abilities();

    Full mPlayer;      // the player as he is drawn, whichever record he came from
    Display mDisplay;  // the record that he came from, if it was this kind
    ExtraInfo mExtra;
    DisplayMode mMode = MixMode;
};

}  // namespace Palvo::Common::UI

using Palvo::Common::UI::PlayerDetailShield;
