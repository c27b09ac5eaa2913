#pragma once

#include <string>

class SystemLabel;

/** A player's or an alliance's name, made narrower where it is wider than that on a telephone. */
void showFittedName(SystemLabel* label, const std::string& name, float width);
