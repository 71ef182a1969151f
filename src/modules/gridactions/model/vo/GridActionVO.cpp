/*
 * Passes the fields declared in the class to its description.
 */
#include "modules/gridactions/model/vo/GridActionVO.h"

void GridActionVO::describe(Description& d) { d.fields<GridActionVO>(); }
