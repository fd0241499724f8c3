# Edition and stage are constants of the build, in one generated file.
set(POKER_EDITION 2 CACHE STRING "Game version code: 2, 3 or 4")
set(POKER_STAGE dev CACHE STRING "Release stage: production, test or dev")
set(POKER_ERROR_TRACKER_DSN "" CACHE STRING "Our project at the error-tracking service: https://KEY@HOST/PROJECT")
set_property(CACHE POKER_EDITION PROPERTY STRINGS 2 3 4)
set_property(CACHE POKER_STAGE PROPERTY STRINGS production test dev)
if(NOT POKER_EDITION MATCHES "^[234]$")
    message(FATAL_ERROR "POKER_EDITION is '${POKER_EDITION}'; it must be 2, 3 or 4")
endif()
if(NOT POKER_STAGE MATCHES "^(production|test|dev)$")
    message(FATAL_ERROR "POKER_STAGE is '${POKER_STAGE}'; it must be production, test or dev")
endif()

# The build time only changes with the configuration, so that an unchanged program is not built again.
string(TIMESTAMP POKER_BUILD_TIME "%Y%m%d%H%M%S" UTC)
configure_file(${PROJECT_SOURCE_DIR}/src/foundation/platform/Flavour.h.in ${PROJECT_BINARY_DIR}/generated/Flavour.h)
