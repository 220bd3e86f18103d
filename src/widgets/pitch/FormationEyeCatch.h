#pragma once

#include "engine/ui.h"
#include "model/ext/Abilities.h"
#include "model/ext/Banners.h"

namespace Palvo::HttpRequest::Common {
struct SSvFormationComboBase;
}
namespace Palvo::Scenes::Shared {
class Emblem;
}

namespace Palvo::Scenes::Organization {

// A banner over the pitch that tells what is in force: it comes in, stays for three seconds and goes.
class FormationEyeCatch : public Component, public OwnLook {
public:
    using Combo = Ref<HttpRequest::Common::SSvFormationComboBase>;
    using Deck = Ref<HttpRequest::SSvTeamDeckData>;
    using Card = Ref<HttpRequest::SSvPlayerDetail>;

    // Tells which formation combo is in force, and whether it is fully mastered. Setup() is for the user's own combo, of which he
    // isn't told twice.
    void Setup(const Combo& combo, int masterLv);
    void SetupEnemy(const Combo& combo, int masterLv);
    // Tells the ability of a captain, a lane or a key man. If that of a captain or a key man gives nothing to anybody, the banner
    // leaves instead.
    void SetupAbility(
        const HttpRequest::AbilityRow& ability, const Deck& deck, const Callback<>& ended = {}, const Card& player = {});
    // Tells area and combination abilities, and a policy. Nothing happens when the summary has none.
    void SetupSummary(const HttpRequest::AbilitySummary& summary, const Callback<>& ended = {});
    void SetupBandiera(const HttpRequest::Bandiera& bandiera, const Callback<>& ended = {});

    void PlayAwayAnim();  // sends the banner away at once
    void CancelEndEffectCb() { mEnded = {}; }
    bool IsPlaying() const { return node().active(); }
    bool hasJustCome() const { return mTime < .2f; }  // less than .2 seconds ago
    // Whether the ability gives something to anybody in the deck, or to `player`, who may not be in it yet.
    static bool IsExistAbilityTgt(const HttpRequest::AbilityRow& ability, const Deck& deck, const Card& player = {});

    void OnFrame() override;
    void Dress() override;

protected:
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Image, mSupportMark);  // seen when somebody supports the captain
    ELEMENT(Label, mComboTitle);
    ELEMENT(Label, mEffectMultiplyTxt);
    ELEMENT(Label, mActivate);

private:
    // `count` stands beside the title if it is more than 1, and the text of `textKey` below it.
    void play(const String& title, int count = 1, const char* textKey = "organization_top_combo_eye_catch",
        const Callback<>& ended = {});
    void pose(float in);  // from 0, when it can't be seen, to 1, when it has come in fully
    float share() const;  // how far it has come in
    Callback<> mEnded;
    float mTime = 0;  // seconds since it began to come in
};

}  // namespace Palvo::Scenes::Organization
