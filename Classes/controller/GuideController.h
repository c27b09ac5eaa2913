#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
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
    GuideController();
    ~GuideController() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // From step to step
    /** Reads the saved step, unless one was set already. */
    void initGuide();
    /** The first call goes to the saved step; true when none is pending. */
    bool start();
    /** An empty id ends the tutorial. */
    void setGuide(const std::string& stepId);
    /** Goes to the step once no popup is open. */
    void willGuide(const std::string& stepId);
    void next(float unused = 0);
    /** Hears `guideIndexChange`. */
    void checkUserAction(RefObject* action);
    /** A tap on what the step points at. */
    void doClickCount();
    /** The first building of a type to reach a level may open a step. */
    void buildingUpdate(int buildKey);
    /** The step to take in its place: a later one when its building stands, none for an unknown one. */
    std::string updateStep(const std::string& stepId);
    /** The step to begin with, given the saved one. */
    std::string adjustStartGuide(const std::string& stepId);
    void saveCurrentStepToLocal();
    void recordStep(const std::string& recordId);
    /** It is shown when the tutorial ends. */
    void addLevelUpPop(UserUpgradeView* view);
    void removeLevelUpPop();
    /** The next `share()` makes a new one. */
    static void purgeData();
    /** Forgets what the device has kept. */
    void clearGuideData();

    // What a step shows and does
    void doGuide();
    void onEnterFrame(float unused);
    void showPreLayer() {}
    /** Gives the screen back, though the step goes on. */
    void clearLock(float unused = 0);
    /** To the first research that the player lacks, by way of the city. */
    void startScienceGuide();
    void openSciencePanel();

    // The overlay
    void createGuideView();
    /** Points at the target. `moved`: the camera has been sent there. */
    void addGuideView(bool moved);
    void removeGuidView(float unused = 0);

    // Where the player is
    bool isInTutorial();
    /** He has not begun to play. */
    bool isFirstGuide();
    bool isInNewGuide();
    /** The current step or a later one points at the panel that announces the dragon egg. */
    bool willPointAtDragonPanel();
    std::string getCurGuideID();
    std::string getCurrentId();
    /** Whether an overlay is there. */
    bool hasGuide();
    /** The building type that the coming step asks to build, or 0. */
    int getWillBuildItemId();
    std::string checkNetStep(const std::string& step);
    bool checkStep(const std::string& /*step*/) { return false; }
    std::string checkOpenSpeGuide() { return {}; }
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
    virtual GuideView* getGView();
    virtual void setGView(GuideView* view);

    bool m_worldMapFree = true; // the world map may move and refresh
    std::string m_serverGuideStep;
    CCSafeObject<Node> m_targetNode;
    CCSafeObject<ValueArray> m_guideTiles; // world tiles, while a step points at one
    int m_clickCount = -1;                 // taps until the step ends; -1 when it counts none

private:
    void dropOverlay();
    bool isTargetShown() const;
    void watchCover();

    // The search for the target
    Node* findNode(const std::string& area);
    void getPositionNode(float unused = 0);
    void goToTarget(const std::string& area);
    void placeAfter(float seconds);
    void movingCallBack(Node* unused);
    void holdCity();
    void freeScenes();
    Rect targetRect(const std::string& area, float scale) const;

    // Parts of a step
    class Cartoons;
    void playCartoon(const std::string& name);
    void openTutorialPopup(const std::string& name);
    void coverScreen();
    void nextAfter(float seconds);
    void moveDelayNext(float unused);
    void goToMainScence(Node* unused);

    std::string m_currentFigure;
    bool m_guideLock = false;
    BattlefieldScene* m_battlefieldScene = nullptr;
    std::string m_currentId; // empty while no tutorial runs
    std::string m_pendingId; // waits for the last popup to close
    CCSafeObject<GuideView> m_gView;
    bool m_stepSet = false;
    bool m_started = false;
    int m_targetOffsetX = 0; // of the highlight
    int m_targetOffsetY = 0;
    CCSafeObject<UserUpgradeView> m_levelUpPop;
    bool m_sciencePending = false;
    int m_pushPopTicks = 0;   // until waiting popups may show again
    std::string m_moveStepId; // the step that has set the camera going
    bool m_holdsCity = false; // their touches are off while the camera moves
    bool m_holdsWorld = false;
    int m_coveredTicks = 0; // for which nothing could be tapped
};
