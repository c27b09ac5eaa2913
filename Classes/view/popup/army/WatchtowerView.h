#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;

/** The marches that are coming for the player, and on phones the monsters' siege of his alliance. */
class WatchtowerView : public PopupBaseView, public LayoutOwner
{
public:
    static WatchtowerView* create(int buildKey);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init(int buildKey);
    void arrangeForPhone();
    void placeList(bool isUnderSiege);
    void updateInfo(RefObject* unused);
    void openMarch(int index);

    void askForSiege();
    void getInfoCallBack(RefObject* result);
    void showMonsterInfo();
    void updateTime(float seconds);
    void onClickHelpBtn(RefObject* sender, unsigned event);

    void refreshIgnoreList();
    void onClickIgnoreBtn(RefObject* sender, unsigned event);
    void secondConfirm();

    int m_buildKey = 0;
    size_t m_enemyCount = 0; // at the last refresh
    int m_siegeRetries = 10; // how often a round that is overdue may still be asked for
    CCSafeObject<ListView> m_tableView;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_baseContainer;
    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<Node> m_bottomNode;
    Bound<Button> m_ignoreBtn;
    // The siege
    Bound<Node> m_monster;
    Bound<Button> m_helpBtn;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    Bound<CCLabelQJ> m_txt4;
};
