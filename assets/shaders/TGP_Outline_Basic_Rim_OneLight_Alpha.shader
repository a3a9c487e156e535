# The same for those that light shines through.
_Alpha 1
_RimColor 0 0 0
_Rimpow 2
_FadeOut 1
