<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="things" tilewidth="28" tileheight="34" tilecount="2" columns="0">
 <grid orientation="orthogonal" width="1" height="1"/>
 <tile id="0" type="prop_crate">
  <image width="28" height="28" source="../../../made/sprites/prop_crate.png"/>
  <animation><frame tileid="4" duration="500"/></animation>
 </tile>
 <tile id="4" type="prop_cairn" x="0" y="0" width="28" height="34">
  <properties>
   <property name="depth" type="int" value="5"/>
  </properties>
  <image width="56" height="34" source="../../../made/sprites/prop_cairn.png"/>
 </tile>
</tileset>
