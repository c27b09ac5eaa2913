#pragma once

#include "Ext/Bindings.h"
#include "view/popup/ArcPopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class ScrollView;

/** Opens a zone of the city for resources; gold pays for what is missing. */
class TileOpenView : public ArcPopupBaseView, public LayoutOwner
{
public:
    static TileOpenView* create(int zone);

    bool isAniComplete() override;
    Node* getGuideNode(const std::string& name) override;
    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    bool init(int zone) override;
    void mainNodeMoveFinish() { m_moveDone = true; }
    void addFunctionTips();
    void updateInfo(RefObject* unused);
    void addRow(int kind, int resource, int amount);
    void onCreateOrUpClick(RefObject* sender, unsigned event);
    void onCreateOrUp();

    Bound<Node> m_mainNode;
    Bound<Button> m_upBtn;
    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJ> m_nextMsgLabel;
    Bound<CCLabelQJ> m_upBtnMsgLabel;

    int m_zoneId = 0;
    bool m_moveDone = false;
    int m_lackGold = 0;  // pays for all that is missing
    int m_lacks[5] = {}; // by resource
    int m_zoneGold = 0;
    int m_openCount = 0; // entries into the scene
    Bound<ScrollView> m_scrollView;
    float m_rowY = 0; // where the next row goes
};
