// A tile of a made world: its place in the palette stands in its coordinates.
texture _MainTex white

surface:
void surface(inout Surface s)
{
    s.color = texture(_MainTex, vec2(v_uv0.z, 0.5)).rgb;
    s.rim = 0.1;
}
