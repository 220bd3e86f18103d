#pragma once

#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"

namespace Palvo::Scenes::SecretarySelect {

enum class TransPos { Front, Right, Back, Left };

// A turntable of people in the order of their list: one in front, her neighbours beside her, the others unseen behind.
class SecretaryStage : public Base::Sim3D::Sim3DScene {
public:
    using Charas = Array<Handle<Base::Sim3D::Sim3DChara>>;
    static TransPos PosOf(int index, int front, int count);

    void Show(const Charas& charas, int front);
    void TurnTo(int front);
    bool isTurning() const { return mTime < kTurn; }
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    static constexpr float kTurn = .6f;  // seconds
    struct SecretaryModel {
        Handle<Base::Sim3D::Sim3DChara> chara;
        TransPos from, to;
    };
    void Place(const SecretaryModel& model) const;
    float widthShare() const;
    Routine BeginMotions();

    Array<SecretaryModel> mModels;
    float mTime = kTurn;  // seconds since the stage began to turn
    float mAge = 0;       // seconds since it was shown
};

}  // namespace Palvo::Scenes::SecretarySelect
