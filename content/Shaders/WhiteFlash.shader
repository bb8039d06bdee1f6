// Laid over a thing to make it flash: the alpha says how much.
color _Color #ffffff
blend Alpha

surface:
void surface(inout Surface s)
{
    s.color = _Color.rgb;
    s.alpha = _Color.a;
    s.lit = 0.0;
    s.haze = 0.0;
}
