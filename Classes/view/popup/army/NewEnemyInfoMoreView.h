#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class EnemyInfo;
class NineSprite;
class ScrollView;
class SystemLabel;
class TitleCell;

/** One march that is coming for the player, as far as the watch tower can make it out. */
class NewEnemyInfoMoreView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice without an object: the march has left the list. */
    static constexpr const char* watchTowerChange = "msg_watch_tower";

    // What a watch tower may reveal
    static constexpr const char* identity = "1";
    static constexpr const char* coordinates = "2";
    static constexpr const char* arrival = "3";
    static constexpr const char* totalTroops = "4";
    static constexpr const char* armies = "5";
    static constexpr const char* soldierKinds = "7";
    static constexpr const char* soldierCounts = "8";
    static constexpr const char* sciences = "9";
    static constexpr const char* abilities = "10";

    static NewEnemyInfoMoreView* create(const std::string& uuid, int buildId, int type);
    /** Whether that watch tower reveals the detail. */
    static bool isContains(const std::string& detail, int buildId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void update(float seconds) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /** A title and its rows, while they are added. */
    struct Section
    {
        TitleCell* title;
        int y; // of the next row
        int height;
    };

    bool init(const std::string& uuid, int buildId, int type);
    void arrange();
    /** Null once it has left the list; never kept. */
    const EnemyInfo* getEnemyInfo() const;
    /** Besieging monsters hide nothing but their sciences and abilities. */
    bool isKnown(const char* detail) const;

    void addMarchInfo(const EnemyInfo& enemy);
    void showIdentity(const EnemyInfo& enemy);
    void addPortrait(Node* holder, const EnemyInfo& enemy);
    void addResourceInfo(const EnemyInfo& enemy);
    void addArmyInfo(const EnemyInfo& enemy);
    void addAbilityInfo(const EnemyInfo& enemy);
    void addScienceInfo(const EnemyInfo& enemy);
    TitleCell* addTitleCell(const std::string& title, const std::string& subtitle);
    Section beginSection(const std::string& title, const std::string& subtitle = "");
    void addRow(Section& section, Node* row, float x, int step);
    void endSection(const Section& section);

    void onClickIgnoreBtn(RefObject* sender, unsigned event);
    void onGoHomeClick(RefObject* sender, unsigned event);

    Bound<SystemLabel> m_nameText;
    Bound<CCLabelQJ> m_labEnemyLv;
    Bound<CCLabelQJ> m_stateText;
    Bound<Node> m_picContainer;
    Bound<Node> m_picContainer2; // the kind of march
    Bound<SystemLabel> m_nameText2;
    Bound<Node> m_nodeEnemy;
    Bound<Node> m_nodePlayer;
    Bound<CCLabelQJ> m_coordText; // the attacker's
    Bound<Node> m_coordTextNode;
    Bound<CCLabelQJ> m_coordText2; // the target's
    Bound<Node> m_coordTextNode2;
    Bound<CCLabelQJ> m_progressText;
    Bound<NineSprite> m_progress;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_infoList;
    Bound<Button> m_goHomeBtn;
    Bound<Button> m_ignoreBtn;
    CCSafeObject<ScrollView> m_scrollView;
    CCSafeObject<Node> m_listNode;

    std::string m_uuid;
    int m_buildId = 0;
    int m_type = 0;
    int m_totalH = 0; // of the sections so far
};
