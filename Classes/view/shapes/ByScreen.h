#pragma once

/** A length on a telephone, or the one on an HD tablet. */
int byScreen(int phone, int pad);
/** How much larger an HD tablet shows what has a telephone's lengths; 1 on a telephone. */
float screenZoom();
