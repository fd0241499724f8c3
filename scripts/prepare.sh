# Installs the Debian packages that are missing; silent and quick when there are none.
#     install_packages cmake ninja-build ...

BUILD_PACKAGES="
    g++
    cmake
    ninja-build
    ccache
    mold
    pkg-config
    libsdl2-dev
    libsdl2-mixer-dev
    libasound2-dev
    libicu-dev
    libcurl4-openssl-dev
    libpugixml-dev
    libsodium-dev
    libsimdjson-dev
    libgles-dev
    libgl1-mesa-dri
    libegl1
    libfreetype-dev
    libharfbuzz-dev
    libpng-dev
    libjpeg62-turbo-dev
    librsvg2-dev
    libopenh264-dev
    libv4l-dev
    libqrencode-dev
    libwebkit2gtk-4.1-dev
    fonts-open-sans
    fonts-dejavu-core
    fonts-dseg
    librabbitmq-dev
    rabbitmq-server
    ca-certificates
    libfluidsynth-dev
    libsndfile1-dev
    fluidr3mono-gm-soundfont
"
command -v npm >/dev/null || BUILD_PACKAGES+=" npm" # it may have come with another Node.js
TEST_PACKAGES="libgtest-dev libgmock-dev libbenchmark-dev zbar-tools rtmpdump xvfb xdotool clang-format"

say() { printf '\033[1m== %s\033[0m\n' "$*"; }

install_packages() {
    local missing=() package
    for package in "$@"; do
        dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    local as_root=()
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || { echo "Please run this as root, or install sudo: packages are missing (${missing[*]})." >&2; exit 1; }
        as_root=(sudo)
    fi
    say "Installing ${missing[*]}"
    "${as_root[@]}" apt-get update -q
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends "${missing[@]}"
    # Our broker is a node of its own (scripts/broker); Debian's stays off, now and after a restart.
    if [[ " ${missing[*]} " == *" rabbitmq-server "* ]]; then
        "${as_root[@]}" systemctl disable -q --now rabbitmq-server 2>/dev/null || true
    fi
}
