#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>
#include <vector>

class BitmapLabel;
class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class ListView;
class NineSprite;
class TableViewCell;

/** The lord has reached a new level: the one above that whose gifts he took last. Closing it takes these. */
class UserUpgradeView : public PopupBaseView, public LayoutOwner
{
public:
    static UserUpgradeView* create();
    /** Whether one is open, or waits for its turn. Its gifts bring the next. */
    static bool isUnderWay();
    UserUpgradeView();
    ~UserUpgradeView() override;
    bool init() override;

    bool comesFirst() const override { return true; }
    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    void showGains(int level);
    void placeSkillNumber();
    void showRewards(int level);
    TableViewCell* createRewardCell(int index);

    // Each begins the next.
    void playLvAnim();
    void playLvParticle();
    void playhatParticle();
    void playGiftAnim(float seconds);
    void playGiftEndAnim();

    void onRewardBtnClick(RefObject* sender, unsigned event);
    void playGetRewardAnim();
    void onShareBtnClick(RefObject* sender, unsigned event);
    void shareSuccess(RefObject* object);
    void delayClose(float seconds);

    Bound<CCLabelQJ> m_lvLabel, m_powLabel, m_skillLabel;
    Bound<BitmapLabel> m_powNumLabel, m_skillNumLabel;
    Bound<Node> m_rewardlist, m_hatAnimNode, m_LvAnimNode, m_likeNode;
    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJTTF> m_fbTxt;
    Bound<Button> m_fbShareBtn;
    CCSafeObject<ListView> m_rewardTable;
    std::vector<CCSafeObject<TableViewCell>> m_rewardCells;
    std::vector<std::string> m_rewardIds;
    WaitSign m_waitInterface;
    int m_level = 0;
    int m_startedFireworks = 0;
    int m_finishedFireworks = 0;
};
