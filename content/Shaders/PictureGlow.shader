// The piece that the colour above it would fill.
like Unlit
cull None

surface:
void surface(inout Surface s)
{
    s.color = mix(s.color, _Color.rgb, 0.55 + 0.2 * sin(u_time * 9.0));
}
