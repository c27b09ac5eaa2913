#pragma once

#include "engine/control/TableViewCell.h"

#include <string>

/** A message of a channel, by its place in the chat controller's list. */
class ChatCell : public TableViewCell
{
public:
    static ChatCell* create(int type, int index, Node* parent, const std::string& allianceId);
    void setData(int type, int index, const std::string& allianceId);
};
