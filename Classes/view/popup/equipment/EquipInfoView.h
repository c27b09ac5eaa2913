#pragma once

#include "view/popup/PopupBaseView.h"

#include "view/popup/equipment/PieceLook.h"
#include "view/shapes/TapBeside.h"
#include "view/shapes/WaitSign.h"

#include <string>

class Button;

/** Describes a piece of equipment, or a kind of it, and says what can be done with it. */
class EquipInfoView : public PopupBaseView, public LayoutOwner, public TapBegunBeside
{
public:
    /** A piece of the player's: to wear, to break down or to sell. */
    static EquipInfoView* create(const std::string& uuid);
    /** Pieces that are only material: how many the player has of the kind, and of the next quality. */
    static EquipInfoView* createWithBrokenEquip(int itemId, int pieceCount, int nextPieceCount);
    /** Just to read. */
    static EquipInfoView* createWithEquipId(int itemId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    enum class Form
    {
        owned,
        material,
        kind
    };
    bool init(const std::string& uuid);
    bool initWithBrokenEquip(int itemId, int pieceCount, int nextPieceCount);
    bool initWithEquipId(int itemId);
    bool load(Form form);

    void setData(const std::string& uuid);
    void setDataByEquipId(int itemId);
    /** The record of an owned piece may differ from its kind's. */
    const EquipmentInfo& getShown() const;
    void showPiece();
    void showPicture(int iconSize);
    void centreButton(const std::string& title);
    void showWhetherCombinable();
    void placeMaterialButtons();

    bool isGone() const;
    void onClickMateBtn(RefObject* sender, unsigned event);
    void onClickDestroyBtn(RefObject* sender, unsigned event);
    void onYesDestroy();
    void onYesDestroyLongEquip();
    void refreashData(RefObject* gains);
    void stopWaiting(RefObject* object);
    void onDataRenewed(RefObject* object);

    Form m_openType = Form::owned;
    std::string m_uuid;
    std::string m_wornUuid; // at the same site
    int m_itemId = 0;
    int m_pieceCount = 0;
    int m_nextPieceCount = 0;
    WaitSign m_waitInterface;
    bool m_isBreaking = false; // this piece: the answer is on its way

    Bound<Button> m_mateBtn, m_destroyBtn;
    Bound<Node> m_touchNode, m_picNode, m_particle, m_nodeEndLine;
    Bound<CCLabelQJ> m_nameLabel, m_name1Label, m_desLabel, m_msg1Label, m_msg2Label;
    PropertyLabels m_infoLabels, m_numLabels;
};
