#pragma once

#include "view/popup/PopupBaseView.h"
#include "view/popup/items/ItemRow.h"

#include <string>
#include <vector>

class ListView;
class NineSprite;
enum class MarchState;

/** Speeds up a queue or a march, with a list of the items that fit. All popups close when its time is over.
 */
class UseCDToolView : public PopupBaseView, public LayoutOwner
{
public:
    /** In place of a queue's id; the key is then the march's uuid, the items' "type2" or the training's id.
     */
    enum Job
    {
        march = -1,
        itemKind = -2, // no time runs
        generalTraining = 100000
    };

    /** The times, in world seconds, are those of a march to a rally, which the map may not know. */
    static UseCDToolView* create(const std::string& key, int qid, bool isRally, double startTime,
                                 double endTime);
    void updateInfo();
    void refreashData(RefObject* object);
    int getTotalTime() const;
    /** What the queue works on. */
    std::string getNameStr() const;

    HudModes hudModes() const override { return {.opened = HudModes::store}; }
    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& key, int qid, bool isRally, double startTime, double endTime);
    void fitToWindow(const Node* root);
    void listItemsOfKind();
    void listSpeedUps();
    void onEnterFrame(float seconds);
    /** False when the job is over. */
    bool readTimeLeft();
    void showTimeLeft();
    void showTraining();
    void updateArriveTime(RefObject* params);

    Bound<Node> m_progressBarNode;
    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<NineSprite> m_bar;
    Bound<NineSprite> m_buildBG;
    CCSafeObject<ListView> m_table;
    std::string m_key;
    int m_qid = 0;
    MarchState m_way{};  // of the march: there or back
    int m_totalTime = 0; // seconds, as the next two
    int m_timeLeft = 0;
    /** The most that a listed item saves without ending the job: at that time the list changes. */
    int m_threshold = 0;
    std::vector<int> m_itemIds;
    bool m_isRally = false;
    double m_startTime = 0;
    double m_endTime = 0;
};

/** A speed-up item for the view's job, or the free finish of a building. */
class UseToolCell : public ItemRow
{
public:
    static constexpr int freeRow = 0; // in place of an item's id

    static UseToolCell* create(int itemId, const std::string& key, int qid);
    void setData(int itemId, const std::string& key, int qid);

    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int itemId, const std::string& key, int qid);
    void showFreeRow();
    int getTimeUntilFree() const;
    void onEnterFrame(float seconds);

    void onClickUseBtn(RefObject* sender, unsigned event);
    /** False when it has asked a question instead. */
    bool useOnMarch();
    void waitForMarch(int itemId);
    void useOnQueue();
    void onClickBuyBtn(RefObject* sender, unsigned event);
    void onYes();
    void onBought(int itemId, int count) override;

    std::string m_key;
    int m_qid = 0;
};
