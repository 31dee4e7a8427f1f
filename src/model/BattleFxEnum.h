#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The visual effects of a battle; each member is also the name of its template.
SORVANE_ENUM(BattleFxEnum, NextEventCallback = -123, None = 0, PlayerDodge = 1, PlayerHealthRecovery = 2, PlayerManaRecovery = 3,
             EnemyHealthRecovery = 4, EnemyManaRecovery = 5, MatrixCombo = 6, MatrixMana = 7, MatrixRest = 8, MatrixAttack = 9,
             MatrixHeavyAttack = 10, MatrixDodge = 11, MatrixCrossFx = 12, MatrixCircleFx = 13, Eff1_Left = 1001, Eff1_Right = 1002,
             Eff6 = 1003, Eff7_Slash = 1004, Eff10_Jump = 1005, Eff11_Energy = 1006, Eff4 = 1007, _Eff2_Nolightning = 1008,
             _Eff7_Slash_Yellow = 1009, _Eff7_Sword_Yellow = 1010, _Eff8_Blue = 1011, _Eff12_NoBird = 1012, _Eff5_NoRock = 1013,
             Eff4_Mirror = 1014, Eff1_Left_Machete3_1 = 1015, Eff1_Right_Machete3_1 = 1016, Eff1_Left_Machete3_2 = 1017, SwordSlash1 = 1101,
             SwordSlash2 = 1102, SwordSlash3 = 1103, SwordSlash4 = 1104, SwordSlash5 = 1105, SwordSlash6 = 1106, SwordSlash7 = 1107,
             SwordSlash8 = 1108, SwordSlash9 = 1109, SwordSlash10 = 1110, SwordSlash11 = 1111, SwordSlash12 = 1112, SwordSlashCombo1 = 1113,
             SwordSlashCombo2 = 1114, SwordSlashCombo3 = 1115, SwordSlashCombo4 = 1116, SwordSlashCombo5 = 1117, SwordSlashCombo6 = 1118,
             SpikesAttack = 1119, vfx_Projectile_IceSpike01_Orange_Mobile = 1201, vfx_Projectile_Orb01_Red_Mobile = 1202,
             vfx_Projectile_Trail01_Orange_Mobile = 1203, vfx_Projectile_Trail02_Blue_Mobile = 1204,
             vfx_Projectile_Trail03_Purple_Mobile = 1205, vfx_Projectile_Trail05_Red_Mobile = 1206, vfx_Projectile_Orb03_Blue_Mobile = 1207,
             vfx_Projectile_Fireball03_Orange_Mobile = 1208, vfx_Projectile_Fireball05_Orange_Mobile = 1209,
             vfx_Projectile_Trail02_Blue_Mobile_1 = 1210, vfx_Projectile_Trail02_Blue_Mobile_2 = 1211,
             vfx_Projectile_Trail02_Blue_Mobile_3 = 1212, vfx_Projectile_Trail02_Blue_Mobile_4 = 1213,
             vfx_Projectile_Trail02_Blue_Mobile_5 = 1214, _Magic_circle_1_NoCircle = 1301, _Magic_circle_1_Yellow = 1302,
             _Magic_circle_3_NoCircle = 1303, _Magic_circle_4_NoCircle = 1304, _Magic_circle_10 = 1305, _Magic_circle_11_Blue = 1306,
             _Magic_shield_3 = 1307, _Magic_shield_4 = 1308, Pierce_Yellow = 2001, Fist1_1 = 2011, Fist1_2 = 2012, Fist2 = 2013,
             Fist3 = 2014, Palm1 = 2015, Palm2 = 2016, Palm3 = 2017, Kick2 = 2018, Kick3 = 2019, Spear1_1 = 2020, Spear1_2 = 2021,
             Spear1_3 = 2022, hitblue1 = 100001, hitblue2 = 100002, hitblue3 = 100003, hitline1 = 100004, hitline2 = 100005,
             hitouter1 = 100006, hitouter2 = 100007, hitred1 = 100008, hitred2 = 100009, hitred3 = 100010, hitwhite1 = 100011,
             hitwhite2 = 100012, hitwhite3 = 100013, hitwhite4 = 100014, hityellow1 = 100015, punch1 = 100016, punch2 = 100017,
             scratch1 = 100018, scratch2 = 100019, slash2 = 100020, slash3 = 100021, chi1 = 100022, chi2 = 100023, chi3 = 100024)

}  // namespace sorvane
