#pragma once

#include "engine/ui/Graphic.h"

namespace Palvo::HttpRequest {
struct SSvPvPCSDivisionInfo;
}

namespace Palvo::Scenes::Shared {

// Of a club, or the flag of a nation.
class Emblem : public RawImage {
public:
    void SetInfo(int emblemID, bool nationalFlag = false);  // none for a negative id
    void SetEnableDraw(bool isEnabled);                     // or dimmed

private:
    int mPrevEmblemID = -1;
    bool mIsFlag = false;
};

// Of a competition.
class Logo : public RawImage {
public:
    enum Type { Cup, League, SpNational, SpClub, SpLoser, ArenaDiv, TrovexEmblem, DEvazad, DEvazadCrowns, DEvazadZevaza };
    void SetInfo(int id, Type type);
    void SetInfo(const Ref<HttpRequest::SSvPvPCSDivisionInfo>& division);
};

}  // namespace Palvo::Scenes::Shared
