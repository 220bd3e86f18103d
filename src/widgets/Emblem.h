#pragma once

#include "engine/ui/Graphic.h"

namespace Palvo::HttpRequest {
struct SSvPvPCSDivisionInfo;
}

namespace Palvo::Scenes::Shared {

// The emblem of a club, or the flag of a nation.
class Emblem : public RawImage {
public:
    void SetInfo(int emblemID, bool nationalFlag = false, bool isFramed = false);  // a negative id shows none
    void SetFlag(int country) {
        constexpr bool kIsFlag = true;
        SetInfo(country, kIsFlag);
    }
    void SetEnableDraw(bool isEnabled);  // while it is off, the emblem is dim

    void Draw(engine::DrawList& list) const override;

private:
    int mPrevEmblemID = -1;
    bool mIsFlag = false, mIsFramed = false;
};

// The logo of a competition.
class Logo : public RawImage {
public:
    enum Type { Cup, League, SpNational, SpClub, SpLoser, ArenaDiv, TrovexEmblem, DEvazad, DEvazadCrowns, DEvazadZevaza };
    void SetInfo(int id, Type type);
    void SetInfo(const Ref<HttpRequest::SSvPvPCSDivisionInfo>& division);
};

// The badge of a division of the arena or the championship, perhaps on a base: a plain one, or the division's own.
class ArenaDivisionIcon : public RawImage {
public:
    void LoadAsync(int divisionId, bool showBase = false);  // a negative id shows none
    void LoadAsync(const Ref<HttpRequest::SSvPvPCSDivisionInfo>& division, bool showBase = false);
    void LoadWithBase(const auto& division) {
        constexpr bool kWithBase = true;
        LoadAsync(division, kWithBase);
    }
    void SetBaseActive(bool shown);  // the plain base alone, or nothing

    float alpha() const override;
    void Draw(engine::DrawList& list) const override;

private:
    void show(const String& icon, const String& specialBase, bool plainBase);
    Handle<RawImage> mIconImg;
    bool mHasPlainBase = false, mHasSpecialBase = false;
};

// The small picture of a ticket beside its count. It is empty for a ticket that has none.
class TicketSmallIcon : public RawImage {
public:
    void SetInfo(int ticketID);
    void DisableImage() { SetActive(false); }

    void Draw(engine::DrawList& list) const override;

private:
    bool mIsShown = false;
};

}  // namespace Palvo::Scenes::Shared
