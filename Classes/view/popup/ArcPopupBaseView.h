#pragma once

#include "view/popup/PopupBaseView.h"

class RenderTexture;

/** A popup over a dark screen with a round light on what it is about. */
class ArcPopupBaseView : public PopupBaseView
{
public:
    ArcPopupBaseView();
    ~ArcPopupBaseView() override;
    /** The type, 0 to 5, says where the light falls. */
    virtual bool init(int arcType);
    void showArcModel(int arcType);
    bool keepsGround() const override { return true; }
    HudModes hudModes() const override { return HudModes::always(HudModes::ownTitle); }

private:
    CCSafeObject<RenderTexture> m_arcTexture;
};
