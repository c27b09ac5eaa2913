#pragma once

/** A length on a telephone, or the one on an HD tablet. */
int byScreen(int phone, int pad);
