# Grass in the wind. Its mesh has only the roots of blades: how high and wide they are, and how far the tufts in
# which they stand are from each other, in metres.
_BladeHeight 0.35
_BladeWidth 0.09
_TuftDistance 0.9
_BothSides 1
