#include "common/communicator2/Requests.h"

/// Parameters may hold secrets and stay out of dumps.
void RequestVo::describe(Description& d) { d.fields<RequestVo>(); }

void RequestErrorVo::describe(Description& d) { d.fields<RequestErrorVo>(); }

void ResponseVo::describe(Description& d) { d.fields<ResponseVo>(); }

void EventVo::describe(Description& d) { d.fields<EventVo>(); }
