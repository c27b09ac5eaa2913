#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/node/Node.h"

#include <string>

class BattlefieldScene;
class GuideView;
class UserUpgradeView;

/** Leads new players, step by step. */
class GuideController : public Node
{
public:
    /** Its object is a text that names what the player has done. */
    static constexpr const char* guideIndexChange = "guide_index_change";
    /** The tutorial is over. No object. */
    static constexpr const char* guideEnd = "guide_end";

    /** Lives on the scene's sixth level from its first use on. */
    static GuideController* share();
    bool init() override;
    void initGuide();
    /** The first call goes to the saved step; true when none is pending. */
    bool start();
    /** An empty id ends the tutorial. */
    void setGuide(const std::string& stepId);
    /** The same, once no popup is open. */
    void willGuide(const std::string& stepId);
    void next(float unused = 0);
    /** Hears `guideIndexChange`. */
    void checkUserAction(RefObject* action);
    void doClickCount();
    void buildingUpdate(int buildKey);
    void saveCurrentStepToLocal();
    void recordStep(const std::string& recordId);
    void addLevelUpPop(UserUpgradeView* view);
    void removeLevelUpPop();
    void purgeData();
    void clearGuideData();
    void openSciencePanel();
    void startScienceGuide();
    void showPreLayer() {}

    bool isInTutorial();
    bool isFirstGuide();
    bool isInNewGuide();
    std::string getCurGuideID();
    std::string getCurrentId();
    bool hasGuide();
    /** The building type that the coming step asks to build, or 0. */
    int getWillBuildItemId();
    std::string checkNetStep(const std::string& step);
    /** The node that a step's "area" names, or null. */
    Node* getNode(const std::string& area);

    virtual std::string getCurrentFigure() { return m_currentFigure; }
    virtual void setCurrentFigure(const std::string& figure) { m_currentFigure = figure; }
    /** The screen takes no drags. */
    virtual bool getGuideLock() { return m_guideLock; }
    virtual void setGuideLock(bool lock) { m_guideLock = lock; }
    /** Not kept alive: the scene clears it when it leaves. */
    virtual BattlefieldScene* getBattlefieldScene() { return m_battlefieldScene; }
    virtual void setBattlefieldScene(BattlefieldScene* scene) { m_battlefieldScene = scene; }

    bool m_worldMapFree = true; // the world map may move and refresh
    std::string m_serverGuideStep;
    CCSafeObject<Node> m_targetNode;
    CCSafeObject<ValueArray> m_guideTiles = ValueArray::create(); // world tiles, while a step points at one

private:
    std::string m_currentFigure;
    bool m_guideLock = false;
    BattlefieldScene* m_battlefieldScene = nullptr;
};
