# Installs the Debian packages that are missing, or says how to. Usage: . tools/needs.sh; need PACKAGE...
need() {
    # An older one, or what only runs programs, doesn't do.
    dotnet --list-sdks 2>/dev/null | grep -q '^[1-9][0-9]' || { echo "The .NET 10 SDK is missing: https://dot.net"; exit 1; }
    command -v dpkg-query >/dev/null || return 0    # not a Debian: its own packages will do
    local package missing=()
    # The SDK fetches its packages with the certificates, and with the library that comes along with them.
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
