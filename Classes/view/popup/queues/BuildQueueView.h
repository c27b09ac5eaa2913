#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;
class MarchInfo;
class NineSprite;
class QueueInfo;
class Sprite;

/**
 * A row for one of the player's marches: what it does, for how long, and a button that speeds it up or calls
 * it back. On the world map a tap leads to the march.
 */
class BuildQueueView : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** Posted each second once the time is over, until the row goes. */
    static constexpr const char* queueRefreshUpdate = "msg_queue_refresh_update";

    /** Kind 1 has the layout of the fights between kingdoms. Key, type and flag change nothing. */
    static BuildQueueView* create(const std::string& key, int qid, int type, int index, bool flag, int kind);
    virtual bool init(int qid, int type, int index, bool flag, int kind);
    /** Where the tutorial points. */
    Node* getGuideNode();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    void onEnterFrame(float seconds);
    void setBtnStr();
    void refreshBtnData(RefObject* object);
    void onCDClick(RefObject* sender, unsigned event);
    void onYes();
    void onUseTool();
    void confirmReturn();

private:
    struct Progress
    {
        double total = 0;
        double left = 0;
        std::string place{}; // instead of a time
    };

    const QueueInfo* getQueue() const;
    MarchInfo* getMarch() const;
    /** Whether the row offers to speed a march up for win points. */
    bool sellsForWinPoints() const;
    std::string getIcon(int index) const;
    Progress getProgress(const QueueInfo& queue) const;
    void speedUpForWinPoints();
    void sendSpeedUp(const std::string& marchId);

    int m_qid = 0;
    int m_kind = 0;
    Bound<Button> m_cdBtn;
    Bound<CCLabelQJ> m_nameLabel, m_timeLabel;
    Bound<NineSprite> m_bar, m_bg;
    Bound<Node> m_icon;
    // Only in the layout of the fights between kingdoms
    Bound<Node> m_winPointNode;
    Bound<CCLabelQJ> m_btnTxt, m_winPointTxt;
    Bound<Sprite> m_wIcon;
};
