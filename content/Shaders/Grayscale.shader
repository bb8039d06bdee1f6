// Pictures in shades of grey, drawn in three colours: the outline's for black, the base for grey, the highlight's for white.
// On a canvas they need the keyword for it.
color _GrayscaleBaseColor #ffffff
color _GrayscaleHighlightColor #ffffff
color _GrayscaleOutlineColor #ffffff
texture _MainTex white
blend Alpha
cull None

surface:
vec3 inThreeColours(vec3 picture)
{
#ifdef USE_GRAYSCALE_COLORING
    float grey = dot(picture, vec3(0.3, 0.59, 0.11));
    picture = mix(_GrayscaleOutlineColor.rgb, _GrayscaleBaseColor.rgb, min(grey * 2.0, 1.0));
    picture = mix(picture, _GrayscaleHighlightColor.rgb, max(grey * 2.0 - 1.0, 0.0));
#endif
    return picture;
}

#ifdef USE_CANVAS
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 picture = texture(u_texture, uv);
    picture.rgb = inThreeColours(picture.rgb);
#ifdef USE_VERTEX_COLORS
    picture *= color;
#endif
    return picture;
}
#else
void surface(inout Surface s)
{
    vec4 picture = texture(_MainTex, v_uv0.xy);
    s.color *= inThreeColours(picture.rgb);
    s.alpha *= picture.a;
    s.lit = 0.0;
}
#endif
