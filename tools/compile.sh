#!/bin/sh
# CMake compiles by way of this: ccache, with one cache for all worktrees of a repository. The precompiled header gets a
# digest of what it includes beside it, else ccache would read all of its 80 MB for every source.
export CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
ccache "$@" || exit
for output; do
  case $output in
    *.gch)
      tr -s ' \\\n' '\n' < "$output.d" | grep -v cmake_pch | xargs cat | sha1sum > "$output.sum"
      break ;;
  esac
done
