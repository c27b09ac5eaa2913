/*
 * Declares the popup that edits the saved formations and the row it lists for each kind of
 * soldier. The row inherits slider, buttons and counting from MarchTroopsRow and adds the capacity
 * and drill ground that hold for formations. When the player changes a count, the row posts
 * formationChange, and the view takes the new number from the shared choice into its own
 * m_formationCounts.
 */
#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/army/MarchTroopsRow.h"

#include <map>
#include <vector>

class ListView;
class NineSprite;

class MarchFormationCell : public MarchTroopsRow
{
public:
    static constexpr const char* formationChange = "march_formation_change"; // with the soldiers' id

    // num is the count to begin with; the controller may accept fewer, and the row shows the
    // accepted number.
    static MarchFormationCell* create(const std::string& soldierId, int num);
    // Also serves to refresh a visible row after the armies have changed; it posts no
    // formationChange.
    void setData(const std::string& soldierId, int num);

private:
    bool init(const std::string& soldierId, int num);
    // The largest march there can be, not the room at one target.
    int getCapacity() const override;
    std::string getDrillUuid() const override;
    void onCountChanged() override;
};

/** Composes and saves the two formations, of all soldiers at home or away. It discards a march's choice. */
class MarchFormationView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** 1 or 2 */
    static MarchFormationView* create(int formationIndex);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(int formationIndex);
    void fitWindow(const Node* root);
    void loadRowSheet(float delay);

    void generateData();
    void showEmptyHint();
    void showSlot();
    // Replaces the choice and m_formationCounts by the saved slot, so unsaved edits are lost. The
    // table has to be reloaded afterwards.
    void getFormationDetail();
    void chooseFormation();
    // Adds absent soldiers only as far as the capacity leaves room beside the chosen ones.
    std::map<std::string, int> getCountsToSave() const;
    void unselectAll();
    void setAddBtnState();
    void updateLoadInfo(RefObject* object);
    void updateFormationChange(RefObject* soldierId);
    void updateArmyNumber(RefObject* object);

    void onClickMarchBtn(RefObject* sender, unsigned event);
    void onClickQuickBtn(RefObject* sender, unsigned event);
    void onHelpClick(RefObject* /*sender*/, unsigned /*event*/) {}
    void onAddClick(RefObject* sender, unsigned event);
    void onFormation1Click(RefObject* sender, unsigned event);
    void onFormation2Click(RefObject* sender, unsigned event);
    void switchTo(int formationIndex);

    int m_formationIndex = 1;
    // The index is the row number in the table, so a change here calls for a reload.
    std::vector<std::string> m_soldierIds;        // as listed
    // May have ids that m_soldierIds lacks.
    std::map<std::string, int> m_formationCounts; // as loaded or chosen, also of those who are in hospital
    bool m_isTooLarge = false;                    // the saved one, which waits for a larger march
    CCSafeObject<ListView> m_tableView;
    // Enabled while there are unsaved edits; no other field records them.
    Bound<Button> m_marchBtn; // saves
    Bound<Button> m_quickBtn; // closes
    Bound<Button> m_helpBtn;
    Bound<Button> m_formationBtn1;
    Bound<Button> m_formationBtn2;
    Bound<Button> m_addBtn;
    Bound<Sprite> m_addIcon;
    Bound<Sprite> m_addIcon1;
    Bound<CCLabelQJ> m_msg1Label; // chosen
    Bound<CCLabelQJ> m_msg2Label; // load
    Bound<CCLabelQJ> m_msg3Label; // capacity
    Bound<CCLabelQJ> m_hintText;
    Bound<CCLabelQJ> m_hintText1;
    Bound<CCLabelQJ> m_forTipsTxt;
    Bound<Node> m_infoList;
    Bound<Node> m_downNode;
    Bound<Node> m_forbidenNode;
    Bound<Node> m_iconContainer;
    Bound<Node> m_alertNode;
    Bound<NineSprite> m_bg;
    Bound<NineSprite> m_renderBG;
};
