// What moves and changes in a stadium: crowd, boards, grass and nets. All of it is found by name below the node "root".
#pragma once

#include "engine/space/Cloth.h"

class Camera;

// Lets a section of the crowd sway, and stand up for a goal.
class AudienceAnim : public Component {
public:
    bool goal = false;  // while it is set, the section stands
    void OnFrame() override;

private:
    float mTime = 0;      // seconds
    float mStanding = 0;  // from 0, when all sit, to 1
};

// Changes a band of boards from one picture to the other and back.
class BillboardAnim : public Component {
public:
    void Sample(float time);  // shows the boards as they are after so many seconds
    void OnFrame() override;

private:
    float mTime = 0;
};

class StadiumController : public Component {
public:
    static constexpr const char *m_STADIUM_BILLBOARD_TEX_NAME_1 = "_MainTex", *m_STADIUM_BILLBOARD_TEX_NAME_2 = "_MainTex2";
    static constexpr float m_NET_YURE_DURATION = 5;  // seconds that a net swings on after the ball has left it

    using Picture = Ref<engine::Texture>;
    // How the people and the seats of one team look; a "sheet" is the picture of the seats.
    struct Supporters {
        Picture audience, audienceMask, sheet, sheetMask;
        Color color;
    };

    // `stg_id` is the number of the stage: 0 for the stadiums 100 to 199, 1 for 200 to 299, and so on.
    void ScanBillboardAnim();           // finds the boards, which then begin to change
    void ScanAudienceAnim(int stg_id);  // finds the crowd, which then begins to sway
    void SetActiveBillboardAnim(bool isEnable);
    void SetActiveAudienceAnim(bool isEnable);
    // `is_middle_home`: whether the stands along the sides belong to the home fans.
    void RepaperAudience(int stg_id, const Supporters& home, const Supporters& away, bool is_middle_home);
    void RepaperBillBoard(const Picture& mainTexture1, const Picture& mainTexture2, int stg_id);
    void DestoryBillboardtex();
    Ref<Material> GetStadiumGrass() const;

    void StandupAudienceHm() { setGoal(m_audience_hm, true); }
    void StandupAudienceAw() { setGoal(m_audience_aw, true); }
    void SitdownAudienceHm() { setGoal(m_audience_hm, false); }
    void SitdownAudienceAw() { setGoal(m_audience_aw, false); }

    // Cloth is costly: a net moves only while the ball is near it, and for a while after.
    // `coli_b`: where the ball was a moment ago, so that a fast one doesn't get through.
    void SetBallColisionToSolver(const std::vector<SphereCollider*>& ball_coli, SphereCollider* coli_b);
    void UpdateSolverActive(Vec3 ball_pos);
    void EnableZevoriPlaySolver();  // works on both nets, since highlights are staged at either end
    void ForceDisableSolver();

    void OnCreate() override;
    void OnFrame() override;

private:
    using Crowds = std::vector<Handle<AudienceAnim>>;
    static void setGoal(const Crowds& anim_list, bool value);
    Node* findNumbered(const char* form) const;  // the first node whose name is `form` with a number from 0 to 9 in it

    Handle<MeshRenderer> m_billboard;     // the boards around the pitch
    Handle<MeshRenderer> m_billboard_2f;  // those of the upper tier, where there is one
    std::vector<Handle<BillboardAnim>> m_billboard_anim;
    Crowds m_audience_anim;                         // all that sway: people, and flags on the seats
    Crowds m_audience_hm, m_audience_aw;            // the fans of each team, who stand up for its goals
    std::vector<Handle<Cloth>> m_goal_coli_solver;  // the nets
    bool m_net_yure_ending = false;                 // whether the nets only swing on, since the ball has left them
    float m_net_yure_ending_time = 0;               // for how many seconds they have done so
};

// Stands on the node of a camera: where the camera belongs, and how the grass looks from there.
class StadiumCameraInfo : public Component {
public:
    Vec3 m_position, m_rotation;
    int m_field_of_view = 60;
    float m_grass_far = 100, m_grass_near = .1f, m_grass_rim_power = 1;

    void SyncCamera(Camera& camera) const;
    void SyncGrass(Material& grass) const;
};

// Puts the nets at rest for a highlight whenever its node is switched on.
class StudiumGoalnetReset : public Component {
public:
    void OnEnable() override;

private:
    Handle<StadiumController> m_stadium_ctrl;
};

namespace MatchBillboardTextureMaker {

// Puts pictures together to a single one, row by row from the top left. Each gets a cell as large as the largest of them.
Ref<engine::Texture> MakeBillboardTexture(
    const std::vector<Ref<engine::Texture>>& LocalTexList, int img_count_x, int img_count_y);

}  // namespace MatchBillboardTextureMaker
