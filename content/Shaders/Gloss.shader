// Polished things: eyes, noses, buttons, lamps, glass that one can't see through.
color _Color #ffffff
float _Brightness 1
float _Glow 0

surface:
void surface(inout Surface s)
{
    s.color *= _Color.rgb * _Brightness;
    s.sheen = 0.95;
    s.rim = 0.5;
    s.glow = toLight(s.color) * _Glow;
}
