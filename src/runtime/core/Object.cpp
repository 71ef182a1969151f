#include "runtime/core/Object.h"

#include "runtime/core/Class.h"

namespace {

/// So high that references made and dropped by a destructor never end the object a second time.
constexpr uint32_t DYING = 1u << 30;

} // namespace

#ifdef __SANITIZE_ADDRESS__
/// What system libraries allocate once and never give back is no leak of the program.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig\nleak:libglib-2.0\nleak:libpangoft2\nleak:libpangocairo\nleak:libSDL2-2.0\n";
}
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
#endif

Object::~Object()
{
    if (!m_lifeline)
        return;
    m_lifeline->object = nullptr;
    if (--m_lifeline->holders == 0)
        delete m_lifeline;
}

const Class& Object::type() const { return Class::of(*this); }

QString Object::toString() const { return "[object " + type().simpleName() + "]"; }

Object::Lifeline* Object::lifeline() const
{
    if (!m_lifeline)
        m_lifeline = new Lifeline { m_count < DYING ? this : nullptr, 1 };
    return m_lifeline;
}

void Object::destroy() const
{
    m_count = DYING;
    if (m_lifeline)
        m_lifeline->object = nullptr;
    delete this;
}

void throwMissing(const std::type_info& type) { throw MissingObject("there is no " + readableName(type)); }
