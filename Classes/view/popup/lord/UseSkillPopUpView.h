#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <map>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class Sprite;
class ValueDict;

/** A skill that the lord can use, with what is left of its cooldown. It glows while the skill works. */
class UseSkillItemCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr const char* skillClick = "on_skill_click"; // a notice with the skill's id

    static UseSkillItemCell* create(const std::string& skillId);
    bool init(const std::string& skillId);
    void setData(const std::string& skillId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void showGlow();
    void updateTime(float seconds);

    std::string m_skillId;
    bool m_isMoved = false;
    float m_touchStartX = 0;
    Bound<Node> m_head, m_cdNode, m_pNode, m_ccNode;
    Bound<Sprite> m_clickNode;
    Bound<CCLabelQJ> m_timeTxt;
};

/** The lord's skills that are used by hand, learned ones first. */
class UseSkillPopUpView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static UseSkillPopUpView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void readTables();
    void onPicClick(RefObject* object);
    /** It takes a tap, unless the chosen skill rests. */
    void updateUseButton(RefObject* unused);
    void onDataRenewed(RefObject* unused);
    void showDescription();
    void updateCDTime(float seconds);
    void updateArrows();

    void onUseClick(RefObject* sender, unsigned event);
    void openTalentTree();
    /** The "group" of a running state that this one would replace; 0 when there is none. */
    int getRunningGroup(int group) const;
    void sendUseSkillCommand();
    void successCallBack(ValueDict* data);
    void showInUse(const std::string& textId, const std::string& picture);

    std::vector<std::string> m_skillIds;
    std::string m_skillId;     // empty until one is tapped
    std::string m_usedSkillId; // the player may choose another before the reply
    bool m_isUsing = false;
    std::map<int, std::vector<int>> m_statusGroups; // states by family: a hundredth of their "group"
    CCSafeObject<ListView> m_tableView;
    Bound<Node> m_listContainer, m_viewBg, m_moveNode, m_head, m_useSkillNode, m_useNode, m_clickArea,
        m_useBgNode;
    Bound<CCLabelQJ> m_skillTitle, m_descTxt, m_tipsTxt, m_skillName, m_useTxt;
    Bound<Button> m_useBtn;
    Bound<Sprite> m_skillItemBg, m_sprL, m_sprR;
};
