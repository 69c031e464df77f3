#!/usr/bin/env bash
# Makes the portraits anew from the models; run it after changing one. The numbers say how much of it is seen, and
# where the middle lies above the head joint.
set -euo pipefail
cd "$(dirname "$0")/../../.."
cmake --preset run >/dev/null
cmake --build --preset run --target shot >/dev/null
head() { build/run/shot "$1" "data/parts/portraits/$1.png" --portrait "$2" --clip idle --size 160x160; }
for name in ZS01_LV01_BuYi ZS01_LV01_NvBuYi FS02_LV01_NanBuYi FS02_LV01_BuYi DSYF_LV01_NanBuYi DSYF_LV01_NvBuYi; do
  head "$name" 1
done
head Monster_003_DaoCaoRen 1.2
head Monster_005_YeZhu 1.5,0.1
head Monster_008_ShanXiao 1.3
head Monster_012_Lang 1
head Monster_021_KuLou 1
head Monster_101_ChiJiao 4,0.6
for name in Monster_102_YanGui Monster_103_TaoYong Monster_104_YaoHu Monster_105_LeiPeng Monster_106_ChiWu; do head "$name" 3,0.3; done
head BB_KuLou_Lv01 0.8,0.05
head Monster_506_Mache_01 2.4,-0.6
head Monster_031_BianFu 1.5
head Monster_032_JingZhu 1.5
head Monster_041_ZhaoChan 1.5
head Monster_042_ZhaoShe 1.2
head Monster_107_GuiJiang 2.4,0.3
for name in HB01_ChangQiang HB02_LieGong HB03_WuSeng BB_XiongMao_Lv01 BB_YouLong_Lv01 ShouHu_NvShen; do head "$name" 1; done
for name in data/models/NPC_*.glb; do
  name=$(basename "$name" .glb)
  head "$name" 1
  build/run/shot "$name" "data/textures/Mv_Npc/$name.png" --portrait 1.6 --clip idle --size 512x512
done
