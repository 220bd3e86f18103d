#pragma once

#include "engine/Array.h"

#include <limits>

namespace Palvo::HttpRequest {
struct SSvAssistantDetail;
struct SSvBonusRate;
struct SSvHeadcoach;
namespace HumanRsrc {
struct SSvOfferHeadcoach;
}
namespace Common {
struct SSvFormationBase;
struct SSvFormationComboBase;
struct SSvFormationComboNeedPlayer;
struct SSvHeadcoachBase;
struct SSvPlayerSkillBase;
}  // namespace Common
}  // namespace Palvo::HttpRequest

namespace Palvo {

// A bonus as play-style and wear widgets show it.
struct PlayStyleBuffData {
    int mType = 0;  // the type of the parameter
    int mValue = 0, mRank = 0, mLv = 0, mLvMax = 0;
    bool mShowLv = true;
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
};

// A head coach or an assistant coach, with what the master data say of him. Where they say nothing, he has the values that stand
// here.
class ClManagerData : public Object {
public:
    using Base = Ref<HttpRequest::Common::SSvHeadcoachBase>;
    using Assistant = Ref<HttpRequest::SSvAssistantDetail>;
    using Bonus = Array<Ref<HttpRequest::SSvBonusRate>>;
    static constexpr int kNone = std::numeric_limits<int>::max();  // comes last in a sorted list

    ClManagerData(const Base& base, int comboType, const Assistant& assistant, const Bonus& bonus = {});
    ClManagerData(int managerId, const Assistant& assistant, const Bonus& bonus = {});
    explicit ClManagerData(const Ref<HttpRequest::SSvHeadcoach>& headcoach);
    explicit ClManagerData(const Ref<HttpRequest::HumanRsrc::SSvOfferHeadcoach>& offer);

    // A place on the pitch whose player the assistant makes better, if he is of the right kind.
    struct ChildrenPlayerInfo {
        Ref<HttpRequest::Common::SSvFormationComboNeedPlayer> mPlayerInfo;
        int mPosDetail = -1;     // -1 when the formation has no such place
        bool mIsActive = false;  // whether the right player stands there
    };

    int ManagerId = 0;
    Base ManagerBase;
    Ref<HttpRequest::Common::SSvFormationComboBase> FComboBase;  // the combo that he has himself
    Ref<HttpRequest::Common::SSvFormationBase> FormationBase;    // the formation that this combo needs
    Array<int> AbilityGroupIds = Array<int>(0);
    int TacticsId = kNone;
    int NeedFormationType = kNone;
    String FormationName = "";
    int ComboType = 0;  // above 0 if his card has the sign of a combo; only the server tells it
    Assistant AssistantDetail;
    Array<PlayStyleBuffData> AssistantBuffList = Array<PlayStyleBuffData>(0);
    Array<ChildrenPlayerInfo> ChildrenInfoList = Array<ChildrenPlayerInfo>(0);  // from the attack back to the goal
    Bonus ManagerBonus;

private:
    void SetCommon();
    void SetAssistant();
};

}  // namespace Palvo
