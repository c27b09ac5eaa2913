#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class Button;
class CCLabelQJ;
class GeneralInfo;
class GeneralSkillInfo;
class NineSprite;
class SystemLabel;

/** What a skill of the talent tree does, and its next level to buy. Holding the button buys one after
 * another. */
class GeneralSkillUpdatePopUpView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** A notice with the skill's id: the popup closes, and the skill has reached its highest level in it. */
    static constexpr const char* skillFinished = "generalUnlockSkillUpdate";

    static GeneralSkillUpdatePopUpView* create(GeneralSkillInfo* skill, GeneralInfo* general);
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;

private:
    bool init(GeneralSkillInfo* skill, GeneralInfo* general);
    SystemLabel* addIcon(Node* holder, int level);

    void refreshView();
    void setBtnState();
    void setText();
    void showPrerequisites();
    Node* createPrerequisite(const std::string& skillId, const std::string& level);
    void updateCostItemNum(RefObject* object);
    bool isAtTop() const;
    bool canPay() const;

    void onUpdateClick(RefObject* sender, unsigned event);
    void endHold();
    void UpgradeSkill(float seconds);
    void saveSuccess(RefObject* object);
    void onDataRenewed(RefObject* object);
    void cdClick(float seconds);
    void clearGuide();

    std::string m_generalUid; // his record may be replaced meanwhile
    CCSafeObject<GeneralSkillInfo> m_skill;
    Bound<Button> m_updateBtn;
    Bound<CCLabelQJ> m_titleText, m_descriptionText, m_attAddText, m_hintText, m_curProTxt, m_addTxt,
        m_itemNum, m_itemDes;
    Bound<Node> m_picContainer, m_picContainer1, m_clickArea, m_proNode, m_nextNode, m_curRomanNode,
        m_lockNode, m_lockNode1, m_lockNode2, m_curIconNode, m_nextIconNode;
    Bound<NineSprite> m_progress, m_nextPro;
    CCSafeObject<SystemLabel> m_curLvLabel, m_nextLvLabel;
    int m_openLevel = 0;
    bool m_isLongPress = false;
};
