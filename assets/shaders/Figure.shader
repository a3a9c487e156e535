# Bodies and things. They may shine in a colour: with _Rimpow 0 all over, with higher ones only at their rims.
_RimColor 0 0 0
_Rimpow 2
_FadeOut 1
