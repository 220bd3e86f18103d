#pragma once

#include "chara3d/KitMaterials.h"
#include "match/stadium/StadiumController.h"
#include "matchcore/Codes.h"

class MatchBall;

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
}

// Loads the stadium of a 3D match below its node and dresses it for the two teams. Without a stadium everything does nothing.
class MatchStadium : public Component {
public:
    using Header = Palvo::HttpRequest::SMpMatchHeader;
    enum AUDIENCE_TEX { FEW, MANY, FULL };
    enum SPONSOR_TEX { TAVLO_LOGO_1, TAVLO_LOGO_2, TAVLO_LOGO_3, TAVLO_LOGO_4, SPONSOR_HOME, SPONSOR_AWAY, SPONSOR_COLLABO };

    // Loading, in this order.
    void SetStadiumName(int stadium_id);
    Routine LoadMatchStadium();                        // also finds its controller
    Routine DressStadium(Ref<Header> header);          // adds the crowd, the boards and what moves on them
    void SetMatchBallToStadiumCloth(MatchBall* ball);  // lets the ball push the nets

    // Lets the ball of a highlight push the nets instead. With `ball`, that of the match, the nets are pushed all the way from
    // where that one was a moment ago: otherwise a fast ball would slip through.
    void SetZevoriBallToStadiumCloth(Node* scene_ball, MatchBall* ball = nullptr);
    void ShowPitchOnly();                      // for developers
    void SetActiveStadiumAnim(bool isActive);  // starts or stops the crowd and the boards
    void SetEnableStadiumAnim(bool isEnable);  // starts or stops the crowd alone
    void AudienceStandup(MTC_TEAM_SIDE side);
    void AudienceSitdown();     // the fans of both teams sit down
    void ResetStadium3DEffs();  // ends all effects, and stops the nets
    void UnloadStadium();       // with all that it has loaded
    void OnDestroy() override { UnloadStadium(); }

    static AUDIENCE_TEX DensityOf(int audience_density);

    int m_stadium_id = 100;
    String m_stadium_name;
    Palvo::STADIUM_SHADER_TYPE m_stadium_type = Palvo::STADIUM_SHADER_TYPE::DAY;
    Handle<StadiumController> m_stadium_ctrl;
    Ref<Material> m_grass;  // each camera changes how it looks

private:
    using Pictures = std::vector<Ref<engine::Texture>>;
    Routine load(Array<String> names);
    void SetAudienceTextures(const Header& header, const Pictures& pictures);
    void SetBillboardTextures(const Header& header, const Pictures& pictures);
    int stageIndex() const { return m_stadium_id / 100 - 1; }  // 0 for the stadiums 100 to 199, and so on

    Array<String> mLoaded;
};
