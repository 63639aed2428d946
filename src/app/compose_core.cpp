#include "app/areas.h"

#include "services/local/local_services.h"

namespace plum {

void ComposeCore() {
    ProvideLocalServices();
}

} // namespace plum
