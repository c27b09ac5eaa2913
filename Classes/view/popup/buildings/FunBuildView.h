#pragma once

#include "Ext/Bindings.h"
#include "view/popup/ArcPopupBaseView.h"

class BuildResCell;
class Button;
class CCLabelQJ;
class FunBuildInfo;
class NineSprite;
class QueueInfo;
class ScrollView;

/**
 * A building in numbers, as it is at this moment. Its button cancels the work that the building does, or
 * tears it down.
 */
class FunBuildView : public ArcPopupBaseView, public LayoutOwner
{
public:
    FunBuildView();
    ~FunBuildView() override;
    static FunBuildView* create(int buildKey);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    bool init(int buildKey) override;

    // What the dragon valley does otherwise
    virtual int getArcType() const { return 2; }
    virtual FunBuildInfo findBuilding() const;
    virtual std::string levelOf(const FunBuildInfo& building) const;
    /** The list, from the bottom up: "FunBuildRows.cpp" */
    virtual void addRows(const FunBuildInfo& building);
    /** For a building that does no work. */
    virtual void showIdleButton() { hideButton(); }
    virtual bool startDestroy();

    void hideButton();

    int m_buildKey = 0;

private:
    void updateInfo();
    void showTexts(const FunBuildInfo& building);
    void showButton(const FunBuildInfo& building);

    BuildResCell* addRow(int resType, const std::string& name, int value, const std::string& icon = "",
                         const std::string& valueText = "", int helpType = 0);
    void addFigure(const std::string& name, int value, const std::string& extra, int helpType = 0);
    void place(Node* row);
    void closeList();
    CCLabelQJ* addLabel(const std::string& text, float width, float padWidth);
    void addNote(const std::string& text);
    void addProtectedResources(const FunBuildInfo& building);
    void addDefence(const FunBuildInfo& building);
    void addForge(const FunBuildInfo& building);
    void addNextUnlock(const FunBuildInfo& building);
    void addWishes(const FunBuildInfo& building);
    void addOutput(const FunBuildInfo& building);
    /** The first to end of that type, unless there is one already. */
    void takeQueueOf(int queueType);

    void onMoreClick(RefObject* sender, unsigned event);
    void onDestroyClick(RefObject* sender, unsigned event);
    void onYesDestroy();
    void onFirstCancelQueue();
    void onLastCancelQueue();
    void onResetDesBtn();
    /** Null when it is over. */
    const QueueInfo* runningQueue() const;

    Bound<Node> m_mainNode;
    Bound<Button> m_instantBtn;
    Bound<Button> m_upBtn;
    Bound<Node> m_infoList;
    Bound<Node> m_btnNode;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<CCLabelQJ> m_upBtnMsgLabel;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_moreNode;
    Bound<Node> m_destroyNode;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_nextLabel;
    Bound<CCLabelQJ> m_nextLvLabel;
    Bound<CCLabelQJ> m_nextMsgLabel;
    Bound<Node> m_titleNode;
    Bound<Node> m_contentNode;

    int m_queueId = 0; // the work that the button cancels
    Bound<ScrollView> m_scrollView;

    // Where the next row goes
    float m_rowX = 0;
    float m_rowY = 0;
    float m_rowStep = 0;
};
