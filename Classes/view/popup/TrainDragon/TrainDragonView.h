#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/TrainDragonInfo.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class ScrollView;
class Sprite;
class TipView;
struct DragonKind;
struct DragonLevel;

/** A dragon in training, and what the player can feed it: for experience, forces or energy. */
class TrainDragonView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice with the amount that an item has added, boxed. */
    static constexpr const char* amountAdded = "playAddEffect";

    /** The dragon's place in the list of those in training, from 1. */
    static TrainDragonView* create(int index);
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int feedCount = 3;
    static constexpr int skillCount = 3;
    /** What one kind of feed fills. */
    struct Feed
    {
        Bound<NineSprite> bar;
        Bound<CCLabelQJ> text;
        Bound<Node> light; // at the bar's end
        Bound<Button> tab;
        float target = 0; // the bar's share
    };

    using PopupBaseView::init;
    virtual bool init(int index);
    void addTips();
    void addPage(float extraHeight);

    // Data
    void takeDragon();
    void updateInfo(RefObject* object);
    void setFeedType();
    void showLevel(const DragonKind& kind);
    void showKind(const DragonKind& kind, const DragonLevel& level);
    void showGrowth(int shape);
    void aimBars();
    void updateProcessbar(float seconds);
    void onSetRecoveryTime(float seconds);

    // Feeding
    void createTrainParticle(RefObject* index);
    void playParticleEnd(RefObject* index);
    void feedEnded(RefObject* result);
    void removeParticle(Node* node);
    void playAddEffect(RefObject* amount);
    static void addProcessBarParticle(Node* node);

    // Buttons and touches
    void chooseFeed(int feedType);
    void onFeedBtnClick(RefObject* sender, unsigned event);
    void onTreatBtnClick(RefObject* sender, unsigned event);
    void onEnergyBtnClick(RefObject* sender, unsigned event);
    void onclickInfoBtn(RefObject* sender, unsigned event);
    /** -1 for none. */
    int skillUnder(Touch* touch) const;
    void showSkill(int skill);

    Bound<Node> m_listNode, m_toolNode;
    Bound<Node> m_property1, m_property2;
    Bound<CCLabelQJ> m_levelText, m_nextLevelText;
    Bound<CCLabelQJ> m_hpText, m_nextHpText;
    Bound<CCLabelQJ> m_attackText, m_nextAttackText;
    Bound<CCLabelQJ> m_defenceText, m_nextDefenceText;
    Bound<CCLabelQJ> m_powerText;
    Bound<Node> m_pNodeUnfoldBtn;
    Bound<Sprite> m_pic;
    Bound<Node> m_skillNodes[skillCount];
    Bound<CCLabelQJ> m_tips;
    Bound<CCLabelQJ> m_noToolstip;
    Bound<Node> m_touchNode1, m_touchNode2, m_touchNode3;
    Bound<Node> m_proNode1, m_proNode2;
    Bound<Node> m_numEffectNode;
    Bound<Node> m_mainNode, m_scrollMainNode, m_rootNode;
    CCSafeObject<Node> m_infoNode, m_barNode, m_toolNodePosition; // not every layout has them
    Bound<Node> m_deadNode, m_iconNode;
    Bound<NineSprite> m_deadBar;
    Bound<CCLabelQJ> m_deadTimeLabel;
    Feed m_feeds[feedCount];

    CCSafeObject<ListView> m_toolTable;
    CCSafeObject<ScrollView> m_scrollView;
    CCSafeObject<TipView> m_forceTip;
    CCSafeObject<TipView> m_energyTip;

    int m_index = 0;
    int m_feedType = 0;    // a `TrainDragonController::Feed`
    bool m_isBusy = false; // from the tap on an item until the bar has grown
    std::string m_uuid;
    std::string m_featureIcons[skillCount];
    TrainDragonInfo m_info;
    int m_revivalEnd = 0; // of a dragon that was dead when the popup opened, in server seconds
    int m_revivalTime = 0;
};
