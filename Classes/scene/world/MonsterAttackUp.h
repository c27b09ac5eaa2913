#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;
class SystemLabel;
class EnemyInfo;

/** The monsters that march on the city: who they are, how strong, and when they come. */
class MonsterAttackUp : public PopupBaseView, public LayoutOwner
{
public:
    static MonsterAttackUp* create();
    /** The first such march, or null. Valid until the list changes. */
    static EnemyInfo* getEnemyInfo();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void update(float seconds) override;

private:
    bool init() override;
    void addMarchInfo();
    void addReward(int slot, const std::string& name, const std::string& picture, bool isGoods);
    void onModelLayerTouch(Touch* touch);
    void onScoutBtnClick(RefObject* sender, unsigned event);

    static constexpr int slots = 4;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_nameAndLvText;
    Bound<CCLabelQJ> m_dropText;
    Bound<CCLabelQJ> m_coordText;
    Bound<SystemLabel> m_vs_label;
    Bound<SystemLabel> m_recommended_force;
    Bound<SystemLabel> m_recommended_forceNum;
    Bound<SystemLabel> m_player_force;
    Bound<SystemLabel> m_player_forceNum;
    Bound<CCLabelQJ> m_progressText;
    Bound<CCLabelQJ> m_itemTexts[slots];
    Bound<Node> m_itemPicNodes[slots];
    Bound<Node> m_itemTouchNodes[slots];
};
