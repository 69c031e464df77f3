# Sourced by ./run and ./test: installs what is missing.
cd "$(dirname "${BASH_SOURCE[0]}")/.."

missing=()
command -v npm >/dev/null || missing+=(npm)
while read -r package; do
  [[ -z $package || $package == \#* ]] && continue
  dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
done < packages.txt
if ((${#missing[@]})); then
  sudo=$([[ $(id -u) == 0 ]] || echo sudo)
  $sudo apt-get update -q
  DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -q --no-install-recommends "${missing[@]}"
fi
if [[ ! -d node_modules/@iconify-json/game-icons ]]; then
  npm ci --no-audit --no-fund --loglevel=error
fi
