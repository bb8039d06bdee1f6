// Clay with a print that may be scaled.
like Clay
texture _MainTex white

surface:
void surface(inout Surface s)
{
    s.color *= texture(_MainTex, v_uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw).rgb;
    likeSurface(s);
}
