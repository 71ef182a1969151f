/*
 * Enters the fields declared in GridVO into the class description.
 */
#include "common/griddata/model/vo/GridVO.h"

void GridVO::describe(Description& d) { d.fields<GridVO>(); }
