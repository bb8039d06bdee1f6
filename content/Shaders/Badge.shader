// A disc with one picture of a sheet of nine: the offset says which.
like Clay
texture _MainTex white
float _Width 0.6

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    vec2 at = v_local.xy / _Width + 0.5;
    vec4 picture = texture(_MainTex, clamp(at, 0.02, 0.98) / 3.0 + _MainTex_ST.zw);
    s.color = mix(s.color, picture.rgb, picture.a);
}
