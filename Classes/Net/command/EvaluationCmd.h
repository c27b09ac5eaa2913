#pragma once

#include "Net/command/CommandBase.h"

/** The player never wants to be asked for a rating again. */
class EvaluationCmd : public OneWayCommand
{
public:
    EvaluationCmd() : OneWayCommand("grade.never.show") {}
};
