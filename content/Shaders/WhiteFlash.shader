// Laid over a thing to make it flash: the alpha says how much.
color _Color #ffffff
blend Alpha

vertex:
void modifyWorld(inout vec3 position, inout vec3 normal)
{
    // Exactly on the thing it would flicker with it where that is far away.
    vec3 way = u_eye - position;
    position += way * min(0.002, 0.3 / length(way));
}

surface:
void surface(inout Surface s)
{
    s.color = _Color.rgb;
    s.alpha = _Color.a;
    s.lit = 0.0;
    s.haze = 0.0;
}
