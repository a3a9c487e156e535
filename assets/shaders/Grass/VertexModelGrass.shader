# Grass that stands still, as its mesh has it.
_BothSides 1
