// The soft light about a lamp, in the middle of a square.
color _Color #ffc46b
float _Brightness 1
float _Width 0.08
blend Add
cull None

surface:
void surface(inout Surface s)
{
    float away = saturate(1.0 - length(v_local.xy) * 2.0 / _Width);
    s.color = _Color.rgb * _Brightness;
    s.alpha = _Color.a * away * away;
    s.lit = 0.0;
    s.haze = 0.3;
}
