#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

class Button;
class DailyRwdView;
class TimeExchangeView;

/** The port's rewards: one page for the time online, one for the daily sign-in. */
class PortActView : public PopupBaseView, public LayoutOwner
{
public:
    /** The sign-in can be the first page; 1 has the VIP view follow when this one is destroyed. */
    static PortActView* create(int openDailyFirst, int openVipOnClose);
    ~PortActView() override;
    Node* getGuideNode(const std::string& name) override;

    void onEnter() override;
    void onExit() override;
    void pressReturn() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    using PopupBaseView::init;
    bool init(int openDailyFirst, int openVipOnClose);
    void requestData();
    void refreshData();
    void retData(RefObject* part);
    void addTimeExchange();
    void addDailyRwd();
    bool isComplete() const { return m_timeExchangeView && m_dailyRwdView; }
    void showWait();
    void endWait(RefObject* unused);
    void showPage(bool isDaily);
    void onClickTimeRwdBtn(RefObject* sender, unsigned event);
    void onClickDailyRwdBtn(RefObject* sender, unsigned event);

    Bound<Node> m_bgContainer;
    Bound<Node> m_mainNode;
    Bound<Node> m_actNode; // holds the pages
    Bound<Node> m_touchReturnNode;
    Bound<Button> m_timeRwdBtn;
    Bound<Button> m_dailyRwdBtn;
    CCSafeObject<TimeExchangeView> m_timeExchangeView; // each is there when its data are
    CCSafeObject<DailyRwdView> m_dailyRwdView;
    WaitSign m_wait;
    int m_openDailyFirst = 0;
    int m_openVipOnClose = 0;
};
