#pragma once

#include "engine/control/TableViewCell.h"

#include <string>

class Node;

/** A row of the head-up display for a march or a work queue. */
class BuildQueueView : public TableViewCell
{
public:
    static BuildQueueView* create(const std::string& key, int qid, int type, int index, bool flag, int kind);
    Node* getGuideNode();
};
