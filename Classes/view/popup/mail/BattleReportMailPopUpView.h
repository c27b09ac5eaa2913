#pragma once

#include "view/popup/mail/BattleReportCells.h"
#include "view/popup/mail/MailReader.h"

/** The report of a battle, as its viewer saw it: the player, or who has shared it in the chat. */
class BattleReportMailPopUpView : public ReportReader
{
public:
    static BattleReportMailPopUpView* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    enum class Result
    {
        victory,
        draw,
        defeat
    };

    bool init(MailInfo* mail);
    void refreshView() override;
    bool tapSection(Node* section, Touch* touch) override;
    CommandBase* createShare() override;
    void onBattleDetailClick(RefObject* sender, unsigned event);

    bool isShared() const { return m_mail->isBattleContentParsed; }
    /** Not where nobody came back to tell. */
    bool hasDetails() const;
    std::string uidOf(BattleSide side) const;
    bool viewerIsAttacker() const;
    Result getReportResult() const;
    std::string playerName(BattleSide side) const;
    std::string headerName(BattleSide side) const;
    std::vector<BattleReportWarEffect> generateWarEff(BattleSide side) const;

    void showHeader();
    void showTitle();
    /** Gives the section's height. */
    int addHint(const std::string& textId, bool isShield);
    void autoResizeHintNode();
    void handleLianShengInfo();
    void addRewards();
    void addSides();
    void addUserInfo(int x, BattleSide side);
    /** Gives the cell's height. */
    int addUserEffect(int x, BattleSide side);
    void addDetailButton();
    void addMonsterAndUserInfo();

    std::string m_viewerUid;
    int m_totalHeight = 0; // of what scrolls
    Bound<Node> m_totalNode;
    Bound<CCLabelQJ> m_upTitle;
    Bound<CCLabelQJ> m_mailTitle;
    Bound<SystemLabel> m_attackText;
    Bound<Node> m_failNode; // the hint with its ground
    Bound<CCLabelQJ> m_hintText;
    Bound<NineSprite> m_hintBG;
};
