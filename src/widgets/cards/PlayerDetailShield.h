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
        Condition,  // position, level and form
        PlayerImg,  // face and grade
        MixMode,    // position, level and face
        PlayStyle,
        Tactics,
        NationalFlag,
        ConditionGradeRank,  // position, form and grade
        Skill,
        LimitBreak,
        TransferTraining,  // the clubs abroad where he can train
        Club,
        Ability,
    };
    using Full = Ref<HttpRequest::SSvPlayerDetail>;            // a player of the user's
    using Display = Ref<HttpRequest::SSvPlayerDetailDisplay>;  // the shorter record of a player who isn't his
    struct ExtraInfo {
        std::optional<int> mScModeActPt;        // matches that he can still play in the star challenge
        std::optional<int> mScModeActPtBefore;  // how many they were before, where the card shows the difference
        Ref<UniformSetting> mKit;               // what he wears; none: the kit of the user's club
    };

    // Replaces all that the card shows, also a cover. So a cover is set afterwards.
    void PopulateData(const Full& player, DisplayMode mode = MixMode, const ExtraInfo& extra = {});
    // Shows a player who isn't the user's. Without `kit`, he wears that of his own club, or a white one.
    void PopulateData(const Display& player, DisplayMode mode = MixMode, const Ref<UniformSetting>& kit = {});
    void ChangeMode(DisplayMode mode);
    DisplayMode mode() const { return mMode; }
    // Shows this face, for a player who is being made from a photo and isn't saved yet.
    void SetRorizIrodiPlayerTex(const Ref<engine::Texture>& face);

    enum class Label { None, isOrganized, isRental, isJoined, isINTLC, isTROVEX };
    // Covers the card and says why he can't be chosen. For isTROVEX, a text replaces the usual words.
    void SetCoverLabel(Label label, const String& text = {});
    void SetCoverUpperHalf(bool covered);  // true covers the card without saying why, false does nothing

    // Whether he can't play now, so that the card covers itself.
    static bool RequireSpecialStatus(const Full& player, const ExtraInfo& extra);
    static bool IsPlayerStarMark(int dataType);                     // whether he is a trainee of the star challenge
    static bool IsPlayerZMark(const String& career, int dataType);  // whether his card has the Z of the second career
    // Whether the card tells from which season it is, which the records call `career`.
    static bool IsShowCareer(int dataType, bool isDispCareer, const String& career);

protected:
    const Spot& spot(int part) const override;
    void ShowDetail() const override;
    virtual bool IsOnPitch() const { return false; }  // such a card is smaller, has a frame of its own and no stars

private:
    static constexpr bool kGrey = true;
    void common();  // what all modes show
    void writeName(const String& text);
    void coverIfUnable();
    void cover();
    void stars(bool grey = false);
    void showMatchesLeft();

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
    bool staysAtHome() const;  // whether he can't train abroad
    void club();
    void abilities();

    Full mPlayer;      // the player as he is drawn, whichever record he came from
    Display mDisplay;  // the record that he came from, if it was this kind
    ExtraInfo mExtra;
    DisplayMode mMode = MixMode;
};

}  // namespace Palvo::Common::UI

using Palvo::Common::UI::PlayerDetailShield;
