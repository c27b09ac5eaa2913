#pragma once

#include "Ext/QJMarchSkeletonNode.h"

/** The dragon of a march. It keeps half a column behind the march's head. */
class QJDragonNode : public QJMarchSkeletonNode
{
public:
    static QJDragonNode* create(MarchInfo& march);
    bool init() override;

    /** Null when the files are missing. */
    QJSkeletonAnimation* setSpineState(int state, int direction, bool loop, CallAction* callback,
                                       int loopCount);
    void attack();
    /** Flies on to the target, then attacks. */
    void spread();
    void countAndSetPos(const Point& marchHead);
    /** From the head of the march. */
    virtual const Point& getOffPoint() const { return m_offPoint; }
    virtual void setOffPoint(const Point& offset) { m_offPoint = offset; }

    // Downloaded; "" when the dragon has no such files.
    std::string getJsonPath() const;
    std::string getAtlasPath() const;
    bool isSkeExit() const;
    bool isSkeTextureExit() const;
    static void runFadeIn(Node* node);

private:
    explicit QJDragonNode(MarchInfo& march) : QJMarchSkeletonNode(march) {}
    Point m_offPoint;
};
