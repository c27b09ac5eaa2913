#pragma once

#include "Ext/Bindings.h"
#include "Ext/ParticleBatches.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <map>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class EquipColorCell;
class EquipmentInfo;
class Layer;
class ListView;
class NineSprite;
class ParticleSystem;
class Sprite;

/**
 * Forges a piece of equipment. The best materials lie in its slots from the start; the player may choose
 * others, and sees how likely each colour is. While the forge makes such a piece, the view shows how far it
 * is.
 */
class EquipmentCreateView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Null without a forge. */
    static EquipmentCreateView* create(int itemId);
    Node* getGuideNode(const std::string& key) override;
    /** Fades out and goes back. */
    void pressReturn() override;

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int colours = 6;
    static constexpr int slotCount = 4;
    static constexpr int equipmentSlot = 0; // the others count from 1
    struct Slot
    {
        Bound<Node> content;
        Bound<CCLabelQJ> count;
        Bound<NineSprite> background;
        Bound<Sprite> placeholder; // hidden while the slot is in use
        int material = 0;
    };

    bool init(int itemId);
    const EquipmentInfo& kind() const;

    // Building the view
    void stretch();
    void addPillars(int height);
    void addWalls(int height);
    void addColourCells();
    void showCost(int costCut);
    void showResource();
    bool findJob();
    void showJobInputs();
    void showSlot(const Bound<Node>& holder, int itemId, int colour, bool isPiece, int size);
    void pulseSlots();

    // What goes in
    void onGenerateMateData();
    void onShowMates(int keepEquip, bool keepMaterials = false);
    void emptySlots();
    /** After something may have changed. */
    void offerInputsAnew(bool keepMaterials);
    void onDataRenewed(RefObject* object);
    void showMissing(Slot& slot, int materialId);
    std::vector<int> chosenMaterials() const;
    void showErrorInfo();

    // What comes out
    void onMakeCrtPro(bool animate);
    void onRefreshEquipInfo(int color, bool animate);
    void resetRectSpr(float seconds);
    void showProperties(const EquipmentInfo& info);

    // The choice of a slot's content
    void changeData(int slot);
    /** Of the slot, in its least colour; "" for none. */
    std::string materialFor(int slot) const;
    void listMaterials(int slot);
    void showMaterialHints(int slot);
    void listPieces();
    void addArrow(int slot);
    void afterRefreshData(RefObject* object);
    void refreshData(float seconds);
    void flyEnd();
    /** Ends a flight at once. */
    void land();
    void refreshMateData();
    void refreshEquipData();
    void gridTouched(int index);
    void onYesGoToBuild();
    void onClickGetMore(RefObject* /*sender*/, unsigned /*event*/) { onYesGoToBuild(); }

    // Forging
    void onClickEquipCrtBtn();
    void onTipAddEquip();
    void onOKCreateEquip();
    void startCreateEquipment();
    void requestFailed(RefObject* result);
    void updateCrtRet(RefObject* object);
    void onEnterFrame(float seconds);
    void onHelpBtnClick(RefObject* sender, unsigned event);

    // Effects
    void showParticle();
    void playStartCrtParticle();
    void playCrtEndParticle();
    void addBurst(const char* prefix, int count, const Point& position);
    void showPopParticle(float seconds);
    void removePopParticle(float seconds);
    void playCrtSound(float seconds);
    void playPutOnSound(float seconds);
    void AnimationClose();
    void closeView(RefObject* object);

    int m_itemId = 0;
    int m_enterCount = 0;
    bool m_isOrdered = false; // a job, and the answer is on its way

    // The job that is shown
    int m_qid = 0;
    int m_totalTime = 0; // seconds
    int m_leftTime = 0;

    // The cost
    int m_needRes = 0;
    int m_resType = 0;
    int m_resGold = 0; // for what is missing of it

    std::string m_equipUuid;   // of the piece that is used up, or "" ...
    bool m_equipIsUuid = true; // ... but while a job is shown, its kind
    std::vector<std::string> m_equipCandidates;
    std::map<int, int> m_mateCounts; // what the slots have left, by item id
    std::array<Slot, slotCount> m_slots;
    std::array<CCSafeObject<EquipColorCell>, colours> m_colorCells;

    // The choice
    int m_selSlot = equipmentSlot;
    int m_selKind = 0;
    std::vector<std::string> m_gridItems;
    std::string m_pickedId;
    std::string m_flyBgFrame;
    std::string m_flyIconFrame;
    Point m_touchPoint;
    CCSafeObject<ListView> m_gridView;

    CCSafeObject<Layer> m_parLayer; // the fire
    ParticleBatches m_parBatches;
    CCSafeObject<Layer> m_popParLayer; // the bursts
    ParticleBatches m_popParBatches;

    Bound<Button> m_helpBtn, m_equipCrtBtn, m_getMoreBtn;
    Bound<Node> m_middleNode, m_bottomNode, m_btmMidNode, m_titleNode, m_particleNode, m_guide1Node,
        m_guide2Node, m_midBgNode, m_bgNode, m_newEIconNode, m_colorBarNode, m_mateNode, m_resEIconNode,
        m_equipAddSpr, m_selNode, m_infoList, m_flyNode, m_costNode, m_resIconNode, m_barNode, m_infoNode,
        m_popNode;
    std::array<Bound<Node>, 6> m_parNodes;
    Bound<CCLabelQJ> m_equipLabel, m_costLabel, m_timeLabel, m_mateLabel, m_noMateLabel, m_selTitleLabel,
        m_selBottomLabel, m_resNumLabel, m_barLabel, m_btnMsgLabel, m_inBtnGoldNum, m_errorLabel;
    std::array<Bound<CCLabelQJ>, 4> m_msgLabels;
    Bound<NineSprite> m_buildBG, m_fireBG, m_resEquipBG, m_itemBg, m_timeBar;
    Bound<Sprite> m_rectSpr, m_noEquip, m_arrowSpr;
};
