/*
 * Declares the view shown after forging. It keeps the id of the kind, not a uuid, along with what
 * decides on closing and on the message to the alliance. create sets up the content, then
 * setCurPopType must come before the view enters the stage.
 */
#pragma once

#include "Ext/Bindings.h"
#include "Ext/ParticleBatches.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>

class Button;
class CCLabelQJ;
class EquipmentInfo;
class Layer;
class Sprite;

/** A piece of equipment is forged. When it closes, the alliance may hear of it. */
class EquipFinishView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static EquipFinishView* create(int itemId);
    /** The site whose view lies below it. */
    void setCurPopType(int site) { m_curPopType = site; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int itemId);
    const EquipmentInfo& kind() const;
    void addPicture(Node* holder) const;
    void readShareSwitch();
    void announce() const;

    void animationFunc();
    void showPopParticle();
    void playBombEff();
    void playParticle();
    void onClickGoToBtn(RefObject* sender, unsigned event);

    int m_itemId = 0;
    int m_site = 0;
    // With -1 the view plays its opening timeline rather than the fade.
    int m_curPopType = -1;
    bool m_canClose = false;
    // The player's own wish, which counts only while m_finishShareNode is visible.
    bool m_isShare = false;
    int m_shareMinColor = 2; // the least that is announced
    // Held here because both are taken out of their parent and put back each time the view enters.
    CCSafeObject<Layer> m_particleLayer;
    CCSafeObject<Node> m_effectNode;
    ParticleBatches m_particleBatches;

    Bound<Button> m_gotoBtn;
    Bound<Node> m_iconNode, m_touchNode, m_popNode, m_finishShareNode;
    Bound<CCLabelQJ> m_titleLabel, m_msgLabel, m_nameLabel, m_shareLab;
    std::array<Bound<CCLabelQJ>, 4> m_msgLabels;
    Bound<Sprite> m_checkBox; // its tick
};
