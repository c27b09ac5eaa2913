#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class GeneralInfo;
class GeneralSkillCell;
class GeneralSkillInfo;
class ScrollView;
class ValueDict;

/** A talent tree of the lord, three skills to a row. */
class GeneralSkillListPopUpView : public PopupBaseView, public LayoutOwner
{
public:
    /** The buff source, a building's type or a skill, names the bonuses that are summed up; the text changes
     * nothing. */
    static GeneralSkillListPopUpView* create(GeneralInfo* lord, const std::string& treeId,
                                             const std::string& buffSourceId, const std::string& text);
    /** Of the first skill that the tutorial teaches. */
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    bool init(GeneralInfo* lord, const std::string& treeId, const std::string& buffSourceId);
    void createScrollView();
    /** His record may be replaced or gone when the game logs in again. */
    GeneralInfo* getLord() const;
    bool isOwned() const;

    // The picture of the tree
    void refreshView();
    void showOfferedTree();
    void addCell(GeneralSkillInfo* skill, int index);
    void addLineByIndex(int index);
    Point getPointByIndex(int index) const;
    void setScrollViewOffSet();
    GeneralSkillCell* getCell(const std::string& skillId) const;
    void refreshBuff();

    // What happens to the skills
    void saveData();
    void generalSkillChange(RefObject* object);
    void unLockSkill(RefObject* object);
    void playUnLockEnd(float seconds);
    void onDataRenewed(RefObject* object);
    void refreshPoint(RefObject* object);

    // Unlearning them
    void onSkillReset(RefObject* sender, unsigned event);
    void chooseTree();
    void confirmResetSkill();
    void resetSuccess(ValueDict* data);
    void playResetAni(int points);
    void delayPlayAni(float seconds);
    void onPulseEnd();

    void onTabClick(RefObject* sender, unsigned event);

    std::string m_lordUid;
    std::string m_treeId;
    std::string m_buffSourceId;
    Bound<Node> m_container, m_bNode, m_parNode, m_aniContainer;
    Bound<CCLabelQJ> m_btnReseValue, m_expTxt, m_itemNum;
    Bound<CCLabelQJ> m_proper[3];
    Bound<Button> m_resetBtn;
    CCSafeObject<ScrollView> m_scrollView;
    CCSafeObject<Node> m_scrollContainer;
    CCSafeObject<Node> m_cellLayer;
    int m_lowest = 0; // of the nodes while the tree is built, then its height
    bool m_savePending = false;
    bool m_isGuideReady = false;
};
