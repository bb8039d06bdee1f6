// A picture cut out of paper, seen from both sides.
like Clay
texture _MainTex white
cull None

surface:
void surface(inout Surface s)
{
    vec4 paint = texture(_MainTex, v_uv0.xy);
    if (paint.a < 0.5) discard;
    likeSurface(s);
    s.color *= paint.rgb;
}
