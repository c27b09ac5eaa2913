#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;

/** A line of the throne's history: a fight for it, or a king of the past. */
class FightInfo : public RefObject
{
public:
    enum Kind
    {
        fight = 1,
        reign = 2
    };
    enum Color
    {
        green = 0, // the own side has won
        red = 1,   // it has lost
        blue = 2
    };

    int time = 0; // in seconds
    std::string content;
    int colorType = green;
    int recordType = 0;
    // Of a king
    std::string pic;
    int picVer = 0;
    int periodId = 0;
    std::string abbr;
    std::string name;
    std::string uid;
};

class FightInfoCell : public TableViewCell, public LayoutOwner
{
public:
    static FightInfoCell* create(FightInfo* record, int index);
    /** The index is a king's place in the list: the first stands out. */
    void setData(FightInfo* record, int index);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(FightInfo* record, int index);
    void showKing(const FightInfo& king, bool isFirst);
    void showFight(const FightInfo& fight);

    Bound<NineSprite> m_clickBg;
    Bound<Node> m_moveNode;
    Bound<Node> m_icon;
    Bound<NineSprite> m_cellBg;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJTTF> m_contentTxt;
    Bound<Node> m_node1;
    Bound<Node> m_node2;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJTTF> m_txt3;
    Bound<Node> m_historyNode;
    Bound<Node> m_kingNode;
    Bound<NineSprite> m_renderBg1;
    Bound<NineSprite> m_renderBg2;
};

/** Never shown: its height is that of a row's text. */
CCLabelQJTTF* createHistoryMeasure();
