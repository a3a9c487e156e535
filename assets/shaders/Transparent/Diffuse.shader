# Thin things: what lies behind them shows through.
