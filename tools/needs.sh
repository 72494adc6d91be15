# Installs missing Debian packages, or prints the command for it. Usage: . tools/needs.sh; need PACKAGE...
need() {
    # An older SDK isn't enough, and neither is the runtime alone.
    dotnet --list-sdks 2>/dev/null | grep -q '^[1-9][0-9]' || { echo "The .NET 10 SDK is missing: https://dot.net"; exit 1; }
    command -v dpkg-query >/dev/null || return 0    # other distributions have to bring the libraries themselves
    local package missing=()
    # The SDK needs the certificates, and the OpenSSL library that they bring along, to download packages.
    for package in ca-certificates "$@"; do
        [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    if [ "$(id -u)" -ne 0 ]; then
        echo "Some packages are missing. This installs them:"
        echo "  sudo apt-get install ${missing[*]}"
        exit 1
    fi
    echo "Installing ${missing[*]}"
    export DEBIAN_FRONTEND=noninteractive
    apt-get install -y --no-install-recommends "${missing[@]}" >/dev/null 2>&1 ||
        { apt-get update >/dev/null && apt-get install -y --no-install-recommends "${missing[@]}" >/dev/null; }
}

screen=(libgl1 libgl1-mesa-dri libx11-6 libxcursor1 libxext6 libxfixes3 libxi6 libxrandr2)
fonts=(fonts-noto-core fonts-noto-cjk)
