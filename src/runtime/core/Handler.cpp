/*
 * Reports an object argument of the wrong class, naming both types readably.
 */
#include "runtime/core/Handler.h"

#include "runtime/core/Mistakes.h"

void Handler::reportWrongArgument(const Value& given, const std::type_info& wanted)
{
    reportMistake("a function that takes a " + readableName(wanted) + " was given a " + given.typeName());
}
